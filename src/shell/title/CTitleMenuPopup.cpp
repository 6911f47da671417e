#include "shell/title/CTitleMenuPopup.h"
