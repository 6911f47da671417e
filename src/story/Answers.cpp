// What a story asks the player: a question with up to three answers, and the player's name. Only the answer
// leads on.
#include "engine/text/Characters.h"
#include "engine/text/Markup.h"
#include "net/CNetwork.h"
#include "net/NetResult.h"
#include "shell/dialogs/Confirm.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CSceneManager.h"
#include "story/CScenarioManager.h"
#include "toolkit/CMSG.h"
#include "toolkit/DataStore.h"
#include "toolkit/Parts.h"

// --- a question ---

CScenarioManager::Flow CScenarioManager::_setSelect(Node node) {
    // The answers of s1 to s3 gather here until "select" shows them. Their order in the script
    // decides the button, not the digit in the command.
    m_Selections.push_back(node);
    return GOES_ON;
}

// Serves two uses of one command: with "start" it empties the list for a new question, otherwise
// it shows what has gathered since.
CScenarioManager::Flow CScenarioManager::_showSelect(Node node) {
    if (node.value == "start") {
        m_Selections.clear();
        return GOES_ON;
    }
    // With no answers there would be no button to lead on, so the story does not wait.
    if (m_Selections.empty()) return GOES_ON;
    // All three buttons are set each time, as an earlier question may have left them otherwise:
    // two answers show Select1 and Select2 and hide Select3.
    for (size_t i = 0; i < 3; ++i) {
        const Text button = "Select" + std::to_string(i + 1);
        const bool isAnswer = i < m_Selections.size();
        parts::show(*selectParent, button, isAnswer);
        if (isAnswer) parts::write(*selectParent, button + "/Text", m_Selections[i].value2);
    }
    selectParent->setActive(true);
    COverlayManager::I()->ResetGlobalButtonInterval(); // a second tap on the line before is no answer
    // Keeps ShowNextNode from passing the question on a tap beside the buttons.
    waitsFor_ = ANSWER;
    return WAITS;
}

// Counts from 0. The choice is only checked for its range; every answer leads to the same next
// command.
void CScenarioManager::selectSelection(int num) {
    if (num < 0 || size_t(num) >= m_Selections.size()) return;
    selectParent->setActive(false);
    answered();
}

void CScenarioManager::answered() {
    // Must come first, since ShowNextNode returns at once while an answer is awaited.
    waitsFor_ = ACTION;
    ShowNextNode();
}

// --- the name ---

CScenarioManager::Flow CScenarioManager::inputName(Node) {
    waitsFor_ = ANSWER;
    askName();
    return WAITS;
}

// Begins a round that blank names, a refusal in confirmName and failed requests all lead back to;
// only a stored name leaves it.
void CScenarioManager::askName() {
    const auto entered = [this](int dialog, const Text& name) {
        CSceneManager::I()->hideTextInputDialog(dialog);
        if (engine::isBlank(name))
            complainOfName("入力エラー", "名前は空白にできません");
        else
            confirmName(name);
    };
    CSceneManager::I()->ShowTextInputDialog("プレイヤー名入力", "名前を入力してください",
        "名前は12文字以内です。\r\nあとで変更できます", "名前を入力してください", 12, false, then(entered),
        {});
}

void CScenarioManager::confirmName(const Text& name) {
    confirm("プレイヤー名入力", engine::asTyped(name) + "でよろしいですか？",
        then([this, name] { sendName(name); }), then([this] { askName(); }));
}

void CScenarioManager::sendName(const Text& name) {
    const auto sent = [this](int result) {
        // The story may have gone while the request was under way.
        if (!isAlive()) return;
        if (result == NET_OK) {
            COverlayManager::I()->UpdateHomeHeader();
            answered();
        } else if (result == NET_FORBIDDEN_WORD)
            complainOfName(CMSG::T("INPUT_TEXT_ERROR"), CMSG::T("INPUT_TEXT_NOT_ALLOWED"));
        else
            complainOfName("通信エラー", "もう一度入力してください");
    };
    // The profile's message is set to a greeting along with the name.
    CNetwork::I()->ChangeProfile(
        Vel::C::makeDict("message", "よろしくお願いします", "name", name), underLoading(then(sent)));
}

void CScenarioManager::complainOfName(const Text& title, const Text& complaint) {
    CSceneManager::I()->showSingleDialog(title, complaint, then([this](int) { askName(); }));
}
