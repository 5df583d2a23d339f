/** The prompt stands outside the language choice and speaks these two. */
export const UPDATE_TEXTS = {
  fr: {
    title: 'Nouvelle version disponible',
    notes: 'Nouveautés',
    size: 'Taille',
    downloading: 'Téléchargement…',
    installing: 'Installation en cours — validez la demande Android',
    update: 'Mettre à jour',
    later: 'Plus tard',
    retry: 'Réessayer',
    error: 'Mise à jour impossible',
  },
  en: {
    title: 'New version available',
    notes: "What's new",
    size: 'Size',
    downloading: 'Downloading…',
    installing: 'Installing — confirm the Android prompt',
    update: 'Update now',
    later: 'Later',
    retry: 'Retry',
    error: 'Update failed',
  },
};
