// The arenas, where the player fights the defence decks of others: one that is always there, and one that
// counts for a ranking while its period runs.
//
// Parameters: "from" is the screen to go back to, else the quest menu; a battle hands it back to the menu
// scene. Who lost there hands "PermanentLose" or "RankingLose" too, and gets back to that arena's deck.
#pragma once

#include "data/Arena.h"
#include "engine/Newest.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "shell/scenes/IInnerManagerReciever.h"

class CArenaManager : public engine::Component, public IInnerManagerReciever {
public:
    // None outside of the menu scene.
    static CArenaManager* I() { return engine::Newest<CArenaManager>::get(); }

    // The one whose deck screen the player has opened; none before that.
    static const CTArenaData* getActiveArena();
    void setSelectId(std::string id) { selectId = std::move(id); }
    static const CTArenaData* getPermanentArena();
    static const CTArenaData* getRankingArena();

    // Where back leads to from the arenas, also after the battle that begins now.
    const std::string& from() const { return from_; }

    // Opens a screen in place of the one it is opened from. Back destroys it, shows that one again and calls
    // back.
    static void StackCallback(engine::Object& me, engine::Object* obj, engine::Callback<void()> callback,
        CGlobalNavigation::TITLE title);

    void created() override;
    void onSceneActiveBefore() override;
    void onSceneActiveAfter() override;
    void onSceneDeactiveBefore() override;

    REFLECT(CArenaManager)

private:
    std::string selectId, from_;
};
