// The untyped dictionary as it is passed around, for headers that don't look into it; see DataStore.h.
#pragma once

#include <memory>

namespace Vel {

class DataStore;
class Value;

// Nested dictionaries are shared with their parent, and may be none.
using DataRef = std::shared_ptr<DataStore>;

} // namespace Vel
