import { element } from '../browser/page_dialog';
import type { PickPhoto } from './types';

export const pickPhoto: PickPhoto = () =>
  new Promise((answer) => {
    // Outside the page it could be cleared away while the browser's window is still open.
    const input = element('input', 'display: none');
    input.type = 'file';
    input.accept = 'image/jpeg, image/png';
    const end = () => {
      const photo = input.files?.[0];
      input.remove();
      answer(photo && { uri: URL.createObjectURL(photo), name: photo.name, type: photo.type });
    };
    input.addEventListener('change', end);
    input.addEventListener('cancel', end);
    document.body.append(input);
    input.click();
  });
