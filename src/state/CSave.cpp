#include "state/CSave.h"

#include "engine/OnlyOne.h"
#include "toolkit/DataStore.h"

CSave::CSave() : m_AssetBundle(std::make_shared<Vel::DataStore>()) {}
CSave::~CSave() = default;

CSave* CSave::I() {
    return engine::OnlyOne<CSave>::get();
}

void CSave::created() {
    if (!engine::OnlyOne<CSave>::claim(*this)) return;
    m_BattleLog.init();
    loadLocalData();
}

void CSave::ChangeIconId(std::string icon) {
    if (m_save.icon) m_save.icon = std::move(icon);
}
