// The deck screen: a menu of the kinds of decks, and the editor for the decks of one kind. Every edit changes
// CSave at once. They are sent together when the screen is left, or the app.
//
// Parameters: "defence" opens the defence deck; "fromArena" is the screen to go back to; "menu" is the row of
// the menu that opens at once, "DeckEdit", "SupportDeck" or "Defence".
#pragma once

#include "data/Enums.h"
#include "deck/CDeckMenuUI.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "shell/scenes/IInnerManagerReciever.h"

class CDeckManager : public engine::Component, public IInnerManagerReciever {
public:
    // None outside of the menu scene.
    static CDeckManager* I();

    void ShowDeckEdit(DECK_TYPE type);
    void ShowSupportDeckEdit();
    void HideDeckEdit(); // whichever is open
    // Sends the changes of all decks, from whatever screen they were made on.
    static void SaveDeck();

    void onSceneActiveAfter() override;
    void onSceneDeactiveBefore() override;
    void onSceneDeactiveAfter() override { HideDeckEdit(); }
    // The system may end an app that is in the background. This is told while other screens show, too, and sends
    // what was changed there.
    void paused(bool isPaused) override;

    REFLECT(CDeckManager)

private:
    void openWanted();
    // Slides the editor in, in place of the menu. Back calls, and leads to the menu.
    void enter(CGlobalNavigation::TITLE title, engine::Callback<void()> left);

    engine::Ref<CDeckMenuUI> deckMenu;
    engine::Ref<engine::Object> deckEditView; // while it is open
};
