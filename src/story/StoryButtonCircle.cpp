#include "story/StoryButtonCircle.h"
