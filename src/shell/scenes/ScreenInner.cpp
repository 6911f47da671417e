#include "shell/scenes/ScreenInner.h"

#include "shell/scenes/ScreenCamera.h"
