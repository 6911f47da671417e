#pragma once

namespace engine {
class Object;
}

// Places the active children of an object one below the other, from its upper edge down, and gives it the
// height that they need with a margin above and below.
void stackChildren(engine::Object& column, float gap, float margin = 0);
