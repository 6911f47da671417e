// Changes the outer scenes, and owns the common dialogs.
//
// A change runs behind the full-screen loading view: the old scene goes, the overlay is loaded anew, the next
// scene comes below it, and the view hides. The next scene reads the parameters that were handed over.
//
// Dialogs have an id each, unique for the whole run, which their callbacks carry. A single dialog closes
// itself; "yes" and a "no" with a callback leave the closing to whoever asked.
//
// Everything that other screens open through this manager is declared here, but defined beside what it opens:
// ShowWebviewDialog stands in shell/dialogs/CCommonWebviewDialog.cpp. So a caller needs this header alone,
// and the shell includes none of the features.
#pragma once

#include "data/Enums.h"
#include "engine/Callback.h"
#include "engine/scene/Template.h"
#include "shell/scenes/SceneParams.h"
#include "toolkit/DataRef.h"
#include "toolkit/action/Action.h"
#include "toolkit/action/Sequence.h"

#include <functional>
#include <map>
#include <optional>

enum class EVENT_TUTORIAL_POS;

class CSceneManager : public Vel::Action {
public:
    using Params = SceneParamsRef;
    using Text = std::string;

    // The one manager, which outlives every scene; none before it woke.
    static CSceneManager* I();

    // --- scenes ---

    // Begins a change, and returns whether it began: a scene that does not exist is refused, with a line in
    // the log. A change to the menu goes to the login bonus instead while one waits to be seen.
    bool showScene(Text name, Params param);
    void showPrevScene(Params param);

    // Whether a login bonus waits to be seen.
    static bool isLoginBonusWaiting();

    // What the last change of the outer scene handed over, such as the battle that was left; never none. What
    // one inner screen tells the next one stands in CInnerManager::GetSceneParams.
    Params getSceneParams() const;
    void ResetSceneParams() { m_sceneParams = std::make_shared<SceneParams>(); }

    // Once per overlay: header and footer may be set up from then on.
    bool isLoadedOverlay() const { return m_bLoadedOverlay; }
    void endLoadOverlay();
    bool getShowingLoad() const { return m_bshowingLoad; }
    // The overlay shows the small loading view; these do nothing.
    void showMiniLoading() {}
    void hideMiniLoading(engine::Callback<void()>) {}

    // Tells why the game can't go on here. The dialog's button leads back to the title.
    void tellAndReturnToTitle(const Text& title, const Text& message);
    // In the words of broken downloads and lists.
    void showErrorAndReturnToTitle(const Text& reason = "通信エラー");

    // --- dialogs ---

    using onDialogCallback = engine::Callback<void(int id)>;
    using TextCallback = engine::Callback<void(int id, Text text)>;
    using Hidden = engine::Callback<void()>;

    void showSingleDialog(const Text& title, const Text& message, onDialogCallback okCallback);
    void hideSingleDialog(int Id, Hidden hideCallback = {});

    void showSelectDialog(const Text& title, const Text& message, onDialogCallback yesCallback,
        onDialogCallback noCallback, bool yesActive = true);
    // The same for what something costs: on a light plate, where its dark red can be read.
    void showPaymentDialog(const Text& title, const Text& message, onDialogCallback yesCallback);
    void hideSelectDialog(int Id, Hidden hideCallback = {}); // either of them

    // Frames what the caller has built, in a window that grows with it up to a height, and then scrolls. The
    // dialog owns it from then on. A fixed height counts from 440 to 860. Returns the dialog's id, or 0.
    int showScalableSingleDialog(const Text& title, const Text& message, const Text& caution,
        engine::Object* displayContent, float fixedHeight, onDialogCallback okCallback);
    // The same for what does not scroll.
    int ShowContentsDialog(const Text& title, const Text& message, const Text& caution,
        engine::Object* displayContent, float fixedHeight, onDialogCallback okCallback);
    void hideScalableSingleDialog(int Id, Hidden hideCallback = {}); // either of them

    // What the player has received: a count of an item, or of whatever the type says.
    void showItemReceiveDialog(const Text& title, const Text& message, const Text& num, const Text& itemId,
        ITEM_TYPE itemType, onDialogCallback okCallback);
    void hideItemReceiveDialog(int Id, Hidden hideCallback = {});
    // All presents at once: the entries of the server's reply, of the type "present".
    void showAllItemReceiveDialog(
        const std::vector<Vel::DataRef>& data, const Text& type, onDialogCallback okCallback);
    void hideAllItemReceiveDialog(int Id, Hidden hideCallback = {});
    void ShowItemPackReceiveResult(
        const Text& itemPackId, const Text& title, Hidden closeCallback, int packs = 1);

    void ShowTextInputDialog(const Text& title, const Text& message, const Text& notice,
        const Text& placeholder, int wordLimit, bool showCancel, TextCallback yesCallback,
        TextCallback noCallback, const Text& firstText = "");
    void hideTextInputDialog(int Id, Hidden hideCallback = {});

    // --- details: nothing opens for an id that the tables don't know ---

    void showItemDetailDialog(const Text& itemId, onDialogCallback okCallback = {});
    void hideItemDetailDialog(int Id, Hidden hideCallback = {});
    // A kind of equipment; of the player's own piece also how far it has grown, and its lock.
    void showEquipDetailDialog(const Text& equiptId, const Text& equipId, Hidden closeCallback = {});
    void hideEquipDetailDialog(int Id, Hidden hideCallback = {});

    // --- sorting and filtering ---

    // What the player chooses here is kept on the device; the callback then fills the list anew. "ソート"
    // stands where no title is given.
    void showCardSortDialog(const Text& title, Hidden sortCallback, Hidden closeCallback = {});
    void showEquipSortDialog(const Text& title, Hidden sortCallback, Hidden closeCallback = {});
    void showCardFilterDialog(const Text& title, Hidden filterCallback, Hidden closeCallback = {});
    void showEquipFilterDialog(const Text& title, Hidden filterCallback, Hidden closeCallback = {});

    // --- notices: a line slides in, and goes after a moment or with the next tap anywhere ---

    // One after the other. The callback comes after the last one, and not at all without a message.
    void ShowBarNoticeDialog(std::vector<Text> messages, Hidden animationEndCallback);
    void ShowBarNoticeDialog(const Text& message, Hidden animationEndCallback);
    // For missions that were cleared since the last time on this device.
    void ShowMissionCompleteNotice();

    // The pop-up animations of all dialogs and popups. Both set the frame's scale at once; the caller runs
    // them. A frame that hides takes no more answers.
    static std::shared_ptr<Vel::Sequence> makeShowPopupAnimation(
        engine::Object& base, engine::Object& frame, Hidden callback = {});
    static std::shared_ptr<Vel::Sequence> makeHidePopupAnimation(
        engine::Object& base, engine::Object& frame, Hidden callback = {});

    // --- jumps and pages ---

    // Goes where content points: to an inner screen with the parameter, a web page, or the browser.
    void GlobalAction(GLOBAL_ACTION action, const Text& param);
    // What a web page asks for: "SHOP:1000". None for anything else.
    static std::optional<std::pair<GLOBAL_ACTION, Text>> readAction(const Text& message);

    void ShowWebviewDialog(const Text& url, const Text& title);
    // The same for a page of the game's own server, such as "Notice/noticeList".
    void ShowNoticePage(const Text& page, const Text& title);

    // Plays a story over everything, then calls back.
    void ShowScenario(const Text& scenarioId, bool isTutorial, Hidden endCallback);
    // The pages that explain a feature or an event: once on each device, or whenever they are forced.
    void ShowFunctionalTutorialHelp(FUNCTIONAL_TUTORIAL_FLAG flag, bool forceShow);
    void ShowEventTutorialHelp(const Text& eventId, EVENT_TUTORIAL_POS pos, bool forceShow);
    // Where an item can be obtained; nothing for one that is found nowhere.
    void showItemDropDialog(const Text& itemId);
    // What a skill does; a mystery's level stands above it.
    void ShowSkillDescDialog(const Text& skillId, int level, Hidden hideCallback = {});
    // Offers what gives stamina back.
    void showStaminaRecoverDialog();
    void showArenaStaminaRecoverDialog();

    // The arena screen fills what these return; none without it.
    engine::Object* showArenaRankingDialog();
    engine::Object* showArenaChallengeRightsDialog();
    void showUserProfileDialog(int userId);

    // The id of the dialog that was shown last.
    int lastDialog() const { return m_nDialogCount - 1; }
    bool isDialogOpen(int Id) const;
    // Waits until the player has answered every dialog: a request that failed may have told why.
    engine::Routine untilDialogsAreAnswered();
    // False from the beginning of a scene change until the new overlay is there to show them on.
    static bool canShowDialogs();

    engine::Template SingleDialogTemplate, SelectDialogTemplate, TextInputDialogTemplate,
        WebviewDialogTemplate, CardSortDialogTemplate, EquipSortDialogTemplate, CardFilterDialogTemplate,
        EquipFilterDialogTemplate, ScalableSingleDialogTemplate, ItemReceiveDialogTemplate, BarNoticeTemplate,
        ItemDetailDialogTemplate, EquipDetailDialogTemplate, AllItemReceiveDialogTemplate,
        FunctionalTutorialTemplate;

    void created() override;
    void frame() override;

    // Sent by the loading view when it covers the screen, and when it is gone.
    void _callbackShowLoading();
    void _callbackHideLoading();

    REFLECT(CSceneManager, SingleDialogTemplate, SelectDialogTemplate, TextInputDialogTemplate,
        WebviewDialogTemplate, CardSortDialogTemplate, EquipSortDialogTemplate, CardFilterDialogTemplate,
        EquipFilterDialogTemplate, ScalableSingleDialogTemplate, ItemReceiveDialogTemplate, BarNoticeTemplate,
        ItemDetailDialogTemplate, EquipDetailDialogTemplate, AllItemReceiveDialogTemplate,
        FunctionalTutorialTemplate, _callbackShowLoading, _callbackHideLoading)

private:
    engine::Routine _callbackLoadScene(Text from);
    engine::Routine _callbackUnLoadScene(Text name);
    void frameAssets();
    void fetchNextAsset();
    void endFetch(bool isFetched);

    // Places a dialog and shows it, once `fill` has set its texts and buttons: it gets the dialog's frame and
    // its id. Returns the id, or none without a template or a place for it.
    using Fill = std::function<void(engine::Object& frame, int id)>;
    std::optional<int> openDialog(const engine::Template& kind, const char* name, const Fill& fill);
    void closeDialog(int id, const char* name, Hidden hideCallback);
    void ask(const engine::Template& kind, const Text& title, const Text& message,
        onDialogCallback yesCallback, onDialogCallback noCallback, bool yesActive);
    // Only the button's first press counts.
    static void onPress(engine::Object& frame, const char* child, std::function<void()> press);
    // The button tells the caller and then closes the dialog, unless that has closed it or left the scene.
    void onClose(
        engine::Object& frame, const char* child, int id, const char* name, onDialogCallback callback);
    int showFramed(const Text& title, const Text& message, const Text& caution, engine::Object* content,
        float fixedHeight, bool scrolls, onDialogCallback okCallback);
    void stopBarDialog(const Hidden& animationEndCallback);

    Params m_sceneParams;
    Text m_strNextSceneName, m_strPrevSceneName;
    bool m_bLoadedOverlay = false;
    bool m_bshowingLoad = false;
    bool isLeaving_ = false; // the old overlay is about to go

    // Bundles that the next scene needs beside those installed.
    enum class SCENE_PHASE { NONE, START_ASSET, WAIT_ASSET, END_ASSET };
    SCENE_PHASE m_ScenePhase = SCENE_PHASE::NONE;
    std::vector<Text> neededAssets_; // those still to be fetched
    int failedFetches_ = 0;

    engine::Ref<engine::Object> barNotiveBlack; // the notice on the screen
    int barNoticeEffectId = 0;                  // its animation

    int m_nDialogCount = 0;
    std::map<int, engine::Ref<engine::Object>> m_Dialogs; // keeps the ids of those that a scene change took
};
