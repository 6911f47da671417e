#include "unit/skills/SkillChanges.h"

#include "net/CNetwork.h"
#include "net/NetResult.h"
#include "shell/overlay/UnderLoading.h"
#include "state/CSave.h"

namespace {

// One request for each unit. The first reply replaces all records, so the changed ones are kept here until it
// is their turn.
void sendSkills(CSave::Cards changed, engine::Callback<void()> saved) {
    if (changed.empty()) return saved();
    const std::shared_ptr<CSaveCard> card = changed.front();
    changed.erase(changed.begin());
    const auto answered = [changed, saved](int result) {
        // Without a connection, what was not sent stays for the next attempt.
        result == NET_TRANSPORT_FAILED ? saved() : sendSkills(changed, saved);
    };
    CNetwork::I()->ChangeSkillAtOnce(card.get(), underLoading(CNetwork::Done(engine::nobody, answered)));
}

} // namespace

void saveChangedSkills(engine::Callback<void()> saved) {
    CSave& save = *CSave::I();
    if (!save.IsCardSkillChanged()) return saved();
    const CSave::Cards changed = save.GetSkillChangedCardList();
    if (changed.empty()) {
        save.ResetCardListForSkillChange(); // a reply has replaced them
        return saved();
    }
    sendSkills(changed, saved);
}
