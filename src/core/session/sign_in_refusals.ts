/*
 * Words a refused sign-in in French from one shared table; the three functions differ in the field
 * of the reply they read and in their fallback.
 */
import { table } from '@/core/text/table';

import type { SignInReply } from './auth_api';

/**
 * For a sign-in that threw; one that the server answered with a refusal is worded below.
 */
export const CONNECTION_ERROR = 'Erreur de connexion au serveur';

/** By the server's words, each of which means one thing. */
const TEXTS = table<string>({
  captcha: 'Code de securite incorrect',
  expired: 'Votre compte a expire',
  PHONE_NOT_FOUND: 'Numéro non enregistré',
  CODE_EXPIRED: 'Code expiré, demandez un nouveau code',
  TOO_MANY_ATTEMPTS: 'Trop de tentatives, demandez un nouveau code',
  code_expired: 'Code expiré, redemandez-en un',
  too_many_attempts: 'Trop de tentatives',
  invalid_code: 'Code incorrect',
  no_code_requested: "Demandez d'abord un code",
});

export const passwordRefusal = ({ reason }: SignInReply) => TEXTS[reason] ?? 'Identifiant ou mot de passe incorrect';
/**
 * Case matters: CODE_EXPIRED and code_expired have different texts.
 */
export const codeRefusal = ({ message }: SignInReply) => TEXTS[message] ?? 'Code incorrect';
export const taxiCodeRefusal = ({ msg }: SignInReply) => TEXTS[msg] ?? 'Vérification échouée';
