#include "engine/ui/Cover.h"
