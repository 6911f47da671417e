#include "shell/ScreenInner.h"

#include "shell/ScreenCamera.h"
