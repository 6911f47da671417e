#include "title/CTitleMenuPopup.h"
