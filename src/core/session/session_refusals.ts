/*
 * Words a refused sign-in in French, with a table for each of the three ways to sign in, so that a
 * server's word counts only for the way whose table holds it.
 */
import { table } from '@/core/text/table';

import type { SignInReply } from './auth_api';

export const CONNECTION_ERROR = 'Erreur de connexion au serveur';

const PASSWORD = table<string>({
  captcha: 'Code de securite incorrect',
  expired: 'Votre compte a expire',
});

const CODE = table<string>({
  PHONE_NOT_FOUND: 'Numéro non enregistré',
  CODE_EXPIRED: 'Code expiré, demandez un nouveau code',
  TOO_MANY_ATTEMPTS: 'Trop de tentatives, demandez un nouveau code',
});

const TAXI_CODE = table<string>({
  code_expired: 'Code expiré, redemandez-en un',
  too_many_attempts: 'Trop de tentatives',
  invalid_code: 'Code incorrect',
  no_code_requested: "Demandez d'abord un code",
});

export const passwordRefusal = ({ reason }: SignInReply) => PASSWORD[reason] ?? 'Identifiant ou mot de passe incorrect';
/**
 * Unlike the password's `reason`, the word stands in `message` here; one that the table lacks
 * gives 'Code incorrect'.
 */
export const codeRefusal = ({ message }: SignInReply) => CODE[message] ?? 'Code incorrect';
export const taxiCodeRefusal = ({ msg }: SignInReply) => TAXI_CODE[msg] ?? 'Vérification échouée';
