// The common dialogs of the scene manager.
#include "data/CData.h"
#include "data/Skill.h"
#include "data/TableTexts.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "shell/effects/CAudio.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CSceneManager.h"
#include "toolkit/Log.h"
#include "toolkit/Parts.h"
#include "toolkit/action/Shows.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"

#include <algorithm>

namespace {

// The names serve only the log. Payment and text dialogs go by the select name, framed ones by the
// single name.
constexpr const char* SINGLE = "SingleButtonDialog";
constexpr const char* SELECT = "SelectButtonDialog";

} // namespace

bool CSceneManager::canShowDialogs() {
    // Without a manager the answer is yes; only one whose isLeaving_ is set says no.
    return !I() || !I()->isLeaving_;
}

bool CSceneManager::isDialogOpen(int Id) const {
    const auto entry = m_Dialogs.find(Id);
    // An entry whose object was destroyed elsewhere is still in the map, but its reference is
    // empty and counts as closed.
    return entry != m_Dialogs.end() && entry->second;
}

engine::Routine CSceneManager::untilDialogsAreAnswered() {
    const auto isOpen = [](const auto& dialog) { return bool(dialog.second); };
    // At least one frame passes before the first look. closeDialog removes the entry as it starts,
    // so the wait can end while a dialog is still shrinking.
    do co_await engine::nextFrame();
    while (std::ranges::any_of(m_Dialogs, isOpen));
}

std::shared_ptr<Vel::Sequence> CSceneManager::makeShowPopupAnimation(
    engine::Object& base, engine::Object& frame, Hidden callback) {
    base.setActive(true);
    // Set here and not by the first step, so that the frame is not seen at full size before.
    frame.setScale({0.8f, 0.8f, 1});
    if (auto* field = frame.getBelow<engine::InputField>()) field->focus(); // one can write at once
    return Vel::Sequence::create(
        {Vel::Spawn::create({Vel::ScaleTo::create(&frame, {1, 1, 1}, 0.2f, Vel::Ease::BACK_OUT),
             Vel::PlaySE::create(Audio::SE::WINDOW)}),
            Vel::Callback::create(engine::nobody, [callback] { callback(); })});
}

std::shared_ptr<Vel::Sequence> CSceneManager::makeHidePopupAnimation(
    engine::Object& base, engine::Object& frame, Hidden callback) {
    // Shrunk to a point, all its buttons lie in one place, and a key would press the front one.
    for (engine::Selectable* button : base.allBelow<engine::Selectable>()) button->setEnabled(false);
    // Shrinking starts from the full size, even if the opening has not got that far.
    frame.setScale({1, 1, 1});
    // The callback comes before the object is switched off, when the frame has shrunk to nothing.
    return Vel::Sequence::create({Vel::Spawn::create({Vel::ScaleTo::create(&frame, {0, 0, 0}, 0.2f),
                                      Vel::PlaySE::create(Audio::SE::WINDOW)}),
        Vel::Callback::create(engine::nobody, [callback] { callback(); }),
        Vel::SetActive::create(&base, false)});
}

// Creates the dialog, notes it under a new id, lets fill write its contents and starts the
// animation. fill runs inside this call, so it may capture by reference; the press handlers it
// sets live on and need copies. No id is returned, and fill does not run, if the overlay, the
// dialog or its "Dialog" child is absent.
std::optional<int> CSceneManager::openDialog(
    const engine::Template& kind, const char* name, const Fill& fill) {
    COverlayManager* const overlay = COverlayManager::I();
    engine::Object* const dialog = overlay ? overlay->showTemplateInModal(kind, {}, false, false) : nullptr;
    engine::Object* const frame = dialog ? dialog->find("Dialog") : nullptr;
    if (!frame) {
        Vel::C::LOG_E(std::string("not found ") + name);
        return std::nullopt;
    }
    const int id = m_nDialogCount++;
    m_Dialogs[id] = dialog;
    dialog->setScale({1, 1, 1});
    fill(*frame, id);
    // After fill, so that a field that gets the focus already has its text and limit.
    runAction(makeShowPopupAnimation(*dialog, *frame));
    return id;
}

void CSceneManager::closeDialog(int id, const char* name, Hidden hideCallback) {
    const auto entry = m_Dialogs.find(id);
    engine::Object* const dialog = entry == m_Dialogs.end() ? nullptr : entry->second.get();
    if (!dialog) return Vel::C::LOG_E(std::string("not found ") + name);
    // Removed before the animation, so the id counts as closed at once and a second call only
    // logs.
    m_Dialogs.erase(entry);
    dialog->setPosition({});
    auto closing = makeHidePopupAnimation(*dialog, *dialog->find("Dialog"), hideCallback);
    // Added behind the hiding steps, so that destroy comes after the last one that uses the
    // dialog.
    closing->addAction(Vel::Callback::create(dialog, [dialog] { dialog->destroy(); }));
    runAction(closing);
}

void CSceneManager::onPress(engine::Object& frame, const char* child, std::function<void()> press) {
    engine::Object* object = frame.find(child);
    auto* button = object ? object->get<engine::Button>() : nullptr;
    if (!button) return;
    button->setEnabled(true);
    button->click.add(button, [button, press] {
        // Off before the press is told, so a double tap counts once. It stays off, even if the
        // callback leaves the dialog open.
        button->setEnabled(false);
        press();
    });
}

void CSceneManager::onClose(
    engine::Object& frame, const char* child, int id, const char* name, onDialogCallback callback) {
    onPress(frame, child, [this, id, name, callback] {
        callback(id);
        // The callback may have closed the dialog itself; closing again would log an error.
        if (isDialogOpen(id)) closeDialog(id, name, {});
    });
}

// --- one button ---

void CSceneManager::showSingleDialog(const Text& title, const Text& message, onDialogCallback okCallback) {
    openDialog(SingleDialogTemplate, SINGLE, [&](engine::Object& frame, int id) {
        parts::write(frame, "Title", title);
        parts::write(frame, "Message", message);
        onClose(frame, "OK", id, SINGLE, okCallback);
    });
}

void CSceneManager::ShowSkillDescDialog(const Text& skillId, int level, Hidden) {
    const CTSkillData* const skill = CData::I()->getSkillData(skillId);
    if (!skill) return;
    // A mystery at level 3 gets the line "Lv.3" above its description; at level 0, or for another
    // type, the description stands alone.
    const bool hasLevel = level > 0 && skill->type == SKILL_TYPE::MYSTERY;
    showSingleDialog(skill->name,
        (hasLevel ? "Lv." + std::to_string(level) + "\n" : "") + withLineBreaks(skill->desc), {});
}

void CSceneManager::hideSingleDialog(int Id, Hidden hideCallback) {
    closeDialog(Id, SINGLE, hideCallback);
}

// --- yes or no ---

void CSceneManager::showSelectDialog(const Text& title, const Text& message, onDialogCallback yesCallback,
    onDialogCallback noCallback, bool yesActive) {
    ask(SelectDialogTemplate, title, message, yesCallback, noCallback, yesActive);
}

void CSceneManager::showPaymentDialog(const Text& title, const Text& message, onDialogCallback yesCallback) {
    ask(engine::Template("dialogs/payment"), title, message, yesCallback, {}, true);
}

// Yes only calls back and leaves the dialog open, so the caller has to close it with the id. No
// closes it by itself, but only if no callback was given; one that is given has to do it.
void CSceneManager::ask(const engine::Template& kind, const Text& title, const Text& message,
    onDialogCallback yesCallback, onDialogCallback noCallback, bool yesActive) {
    openDialog(kind, SELECT, [&](engine::Object& frame, int id) {
        parts::write(frame, "Title", title);
        parts::write(frame, "Message", message);
        if (yesActive)
            onPress(frame, "Yes", [id, yesCallback] { yesCallback(id); });
        else if (auto* yes = frame.find("Yes"))
            yes->get<engine::Button>()->setInteractable(false);
        onPress(frame, "No", [this, id, noCallback] { noCallback ? noCallback(id) : hideSelectDialog(id); });
    });
}

void CSceneManager::hideSelectDialog(int Id, Hidden hideCallback) {
    closeDialog(Id, SELECT, hideCallback);
}

// --- one button below whatever the caller has built ---

namespace {

// What the framed part may be high.
constexpr float MIN_CONTENT_SIZE = 480, MAX_CONTENT_SIZE = 900;

// A fixed height from 440 to 860 is taken as it is; any other, such as 0, leaves the choice to the
// content. Content of 300 then gives 480, 600 stays 600, and 1000 gives 900.
float areaHeight(float content, float fixed) {
    constexpr float least = MIN_CONTENT_SIZE - 40, most = MAX_CONTENT_SIZE - 40;
    if (fixed >= least && fixed <= most) return fixed;
    if (content <= least) return MIN_CONTENT_SIZE;
    return content <= most ? content : MAX_CONTENT_SIZE;
}

} // namespace

int CSceneManager::showScalableSingleDialog(const Text& title, const Text& message, const Text& caution,
    engine::Object* displayContent, float fixedHeight, onDialogCallback okCallback) {
    return showFramed(title, message, caution, displayContent, fixedHeight, true, okCallback);
}

int CSceneManager::ShowContentsDialog(const Text& title, const Text& message, const Text& caution,
    engine::Object* displayContent, float fixedHeight, onDialogCallback okCallback) {
    return showFramed(title, message, caution, displayContent, fixedHeight, false, okCallback);
}

int CSceneManager::showFramed(const Text& title, const Text& message, const Text& caution,
    engine::Object* content, float fixedHeight, bool scrolls, onDialogCallback okCallback) {
    // 0 is also what comes back when the dialog can't be opened.
    if (!content) return 0;
    const auto opened = openDialog(ScalableSingleDialogTemplate, SINGLE, [&](engine::Object& frame, int id) {
        parts::write(frame, "Title", title);
        parts::write(frame, "Message", message);
        parts::write(frame, "Caution", caution);

        // Content 600 high without a fixed height gives an area of 600 and a frame of 900. When it
        // scrolls, the view is 560 high, so the last 40 are reached by scrolling.
        const float height = content->size().y, area = areaHeight(height, fixedHeight);
        frame.setSize({722, area + 300});
        engine::Object *const scrolling = frame.find("content"), *const fixed = frame.find("fixedContent");
        scrolling->setActive(scrolls);
        fixed->setActive(!scrolls);
        engine::Object* place = scrolls ? scrolling : fixed;
        place->setSize({652, area});
        if (scrolls) {
            place->find("Scroll View")->setSize({645, area - 40});
            place = place->find("Scroll View/Viewport/Content");
            place->setSize({645, height});
        }
        // From here the content hangs below the dialog, which closeDialog destroys.
        content->setParent(place);
        content->setPosition({content->position().x, 0, content->position().z});
        content->setActive(true);

        onClose(frame, "close", id, SINGLE, okCallback);
    });
    return opened.value_or(0);
}

void CSceneManager::hideScalableSingleDialog(int Id, Hidden hideCallback) {
    closeDialog(Id, SINGLE, hideCallback);
}

// --- a text to enter ---

void CSceneManager::ShowTextInputDialog(const Text& title, const Text& message, const Text& notice,
    const Text& placeholder, int wordLimit, bool showCancel, TextCallback yesCallback,
    TextCallback noCallback, const Text& firstText) {
    openDialog(TextInputDialogTemplate, SELECT, [&](engine::Object& frame, int id) {
        parts::write(frame, "Title", title);
        parts::write(frame, "Message", message);
        parts::write(frame, "Notice", notice);
        engine::Ref<engine::InputField> input;
        if (engine::Object* field = frame.find("InputField")) input = field->get<engine::InputField>();
        if (input) {
            if (input->placeholder) input->placeholder->get<engine::Text>()->text = placeholder;
            input->limit = wordLimit;
            input->setText(firstText);
        }
        // Read when a button is pressed, not now. If the field is gone by then, the text is empty.
        const auto entered = [input] { return input ? input->text() : Text(); };
        onPress(frame, "Yes", [id, yesCallback, entered] { yesCallback(id, entered()); });
        // As with the yes or no dialogs, a callback for No has to close the dialog itself.
        if (showCancel) {
            onPress(frame, "No", [this, id, noCallback, entered] {
                noCallback ? noCallback(id, entered()) : hideTextInputDialog(id);
            });
            return;
        }
        // With No hidden, Yes moves to the middle.
        if (engine::Object* yes = frame.find("Yes")) yes->setPosition({0, -162, 0});
        if (engine::Object* no = frame.find("No")) no->setActive(false);
    });
}

void CSceneManager::hideTextInputDialog(int Id, Hidden hideCallback) {
    // For an id that is no longer open, hideCallback is not called.
    closeDialog(Id, SELECT, hideCallback);
}
