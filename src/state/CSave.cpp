#include "state/CSave.h"

namespace {

engine::Ref<CSave> st_me;

} // namespace

CSave* CSave::I() {
    return st_me.get();
}

void CSave::created() {
    if (st_me) return object().destroyLater(); // a scene with a store was loaded again
    st_me = this;
    m_BattleLog.init();
    loadLocalData();
}

void CSave::ChangeIconId(std::string icon) {
    if (m_save.icon) m_save.icon = std::move(icon);
}
