#include "state/CSave.h"

#include "engine/OnlyOne.h"
#include "state/CLocalSave.h"
#include "toolkit/DataStore.h"

CSave::CSave()
    : m_localSave(std::make_unique<CLocalSave>()), m_AssetBundle(std::make_shared<Vel::DataStore>()) {}
CSave::~CSave() = default;

CSave* CSave::I() {
    return engine::OnlyOne<CSave>::get();
}

void CSave::created() {
    if (!engine::OnlyOne<CSave>::claim(*this)) return;
    if (!m_BattleLog.init()) loss_ = LOSS::BATTLE;
    if (loadLocalData()) {
        // The log of a battle that has just begun is written before the rest.
        if (const Vel::DataRef log = getPauseLog(); log && log->contains("battleId"))
            m_localSave->activeBattleId = log->String("battleId");
        return;
    }
    loss_ = LOSS::EVERYTHING;
    deletePauseLog(); // it belongs to the account that is gone
}

void CSave::ChangeIconId(std::string icon) {
    if (m_save.icon) m_save.icon = std::move(icon);
}
