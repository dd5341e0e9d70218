import '#/main';
