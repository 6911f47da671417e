// The title bar of the menu screens: a back button and a title picture, which follow a stack of sub-screens.
#pragma once

#include "engine/Callback.h"
#include "engine/Newest.h"
#include "engine/draw/Sprite.h"
#include "toolkit/action/Action.h"

#include <string>
#include <vector>

class CCommonAction;

class CGlobalNavigation : public Vel::Action {
public:
    static CGlobalNavigation* I() { return engine::Newest<CGlobalNavigation>::get(); }

    enum TITLE {
        deck,
        defence,
        enhance,
        friend_,
        gacha,
        menu,
        quest_confirm,
        quest_select,
        unit,
        battle_select,
        equip_enhance,
        story,
        unit_enhance,
        option,
        shop,
        item_repository,
        friend_list,
        present,
        mission,
        item_shop,
        supporter_select,
        arena,
        arena_deck,
        arena_reward,
        oponent_select,
        ranking,
        none
    };
    REFLECT_NESTED_ENUM(TITLE, deck, defence, enhance, friend_, gacha, menu, quest_confirm, quest_select,
        unit, battle_select, equip_enhance, story, unit_enhance, option, shop, item_repository, friend_list,
        present, mission, item_shop, supporter_select, arena, arena_deck, arena_reward, oponent_select,
        ranking, none)

    // Enters a sub-screen: the back button will call back. With `none`, the id names the title picture. A
    // `gacha` screen has a bar of its own and is not entered here.
    void StackCallback(engine::Callback<void()> backCallback, TITLE title = none, std::string id = "0");
    // Slides a panel in over the screen, as a sub-screen. Back slides it out, destroys it and calls back.
    void OpenPanel(CCommonAction& panel, TITLE title, engine::Callback<void()> gone = {});
    // Opens a sub-screen in place of the panel that it is opened from. Back destroys it, shows that panel
    // again and calls back. None is passed by.
    void OpenScreenOver(
        engine::Object& opener, engine::Object* screen, TITLE title, engine::Callback<void()> returned);
    // Leaves the sub-screen and calls back.
    void Back();
    // The same, until no more than so many are left.
    void BackTo(size_t levels);
    // Leaves it without a call.
    void Pop();
    // Leaves all at once.
    void ResetStackCallback();

    void ChangeTitle();
    void SetActiveTitle(bool show, bool animation);

    engine::Ref<engine::Object> BackButton, TitleObject;
    std::vector<engine::SpritePtr> titles; // by TITLE

    void created() override;

    REFLECT(CGlobalNavigation, BackButton, TitleObject, titles, Back)

private:
    void slideBackButton(bool in);
    engine::SpritePtr topTitle() const;

    struct Level {
        engine::Callback<void()> back;
        TITLE title;
        std::string id;
    };
    std::vector<Level> stack_;
    int backButtonAnimationId = -1, animationId = -1;
};
