// An event: a campaign for some time, with quests, a shop, points and a ranking of its own. The first visit
// enters the player for it.
//
// Parameters: "eventId", else the first event that can be visited. Without one, the player is led home.
#pragma once

#include "engine/Newest.h"
#include "engine/scene/Template.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "shell/scenes/IInnerManagerReciever.h"

class CEventManager : public engine::Component, public IInnerManagerReciever {
public:
    // None outside of the menu scene.
    static CEventManager* I() { return engine::Newest<CEventManager>::get(); }

    // Of this visit; "0" for none.
    static std::string getEventId();

    // Opens a screen in place of the one it is opened from. Back destroys it, shows that one again and calls
    // back.
    static void StackCallback(engine::Object& me, engine::Object* obj, engine::Callback<void()> callback,
        CGlobalNavigation::TITLE title);

    engine::Template EventTopTemplate;

    void created() override;
    void onSceneActiveAfter() override;

    REFLECT(CEventManager, EventTopTemplate)

private:
    void Initialize();
    void sendHome(bool isClosed); // or else the server cannot be reached

    std::string eventId = "0";
};
