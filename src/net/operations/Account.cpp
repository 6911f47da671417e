// The operations that make, load and move an account, and those of the first-play tutorial.
#include "data/CData.h"
#include "engine/JsonWriter.h"
#include "engine/device/Device.h"
#include "net/CNetwork.h"
#include "net/NetResult.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CLocalSave.h"
#include "state/CSave.h"

namespace {

// Without the account on the device, the next start would make another one: so the player is told when it
// cannot be stored.
bool keepAccount(int userId, const std::string& uuId) {
    if (CSave::I()->setUserId(userId, uuId)) return true;
    if (auto* scenes = CSceneManager::I())
        scenes->showSingleDialog(
            "エラー", "アカウントを端末に保存できませんでした\r\n端末の空き容量を増やしてください", nullptr);
    return false;
}

} // namespace

void CNetwork::RequestMakeUserData(Done callback) {
    ask("Initial/makeUserData", {{"target", "Android"}}, [callback](int result, const Reply& reply) {
        if (reply.contains("userId") && reply.contains("uuId") &&
            !keepAccount(reply.Int("userId"), reply.String("uuId")))
            return callback(NET_ACCOUNT_NOT_STORED);
        callback(result);
    });
}

void CNetwork::GetTemplateAllData(Done callback) {
    ask("Initial/GetTemplateData", {}, PIPELINE, callback);
}

// Without the player's data there is nothing to go on with.
void CNetwork::GetFirstAllData(Done callback) {
    ask("Initial/GetFirstAllData", {{"activeBattleId", CSave::I()->getActiveBattleId()}},
        [this, callback](int result, const Reply& reply) {
            const bool isWhole = reply.Data("userData") && reply.Data("Template");
            if (isWhole) unanswered_.clear();
            const bool isUnusable = CData::USE_SERVER && result == NET_OK && !isWhole;
            callback(isUnusable ? int(NET_TRANSPORT_FAILED) : result);
        });
}

void CNetwork::CheckTitleLoginBonus(Done callback) {
    ask("Initial/CheckTitleLoginBonus", {}, PIPELINE, callback);
}

void CNetwork::CheckHourlyData(Done callback) {
    ask("Initial/CheckHourlyData", {}, REPLY, callback);
}

void CNetwork::ResetSaveData(const Text& nextSceneName, Done callback) {
    ask("Initial/ResetSaveData", {{"nextSceneName", nextSceneName}},
        [callback](int result, const Reply&) { callback(result == NET_OK ? NET_OK : NET_TRANSPORT_FAILED); });
}

void CNetwork::GetSelectTemplateData(engine::Callback<void()> callback, const Texts& pairs) {
    engine::JsonWriter missing;
    missing.openObject();
    bool isMissing = false;
    for (size_t i = 0; i + 1 < pairs.size(); i += 2) {
        if (CData::I()->isLoadedTemplateData(pairs[i])) continue;
        missing.key(pairs[i]).value(pairs[i + 1]);
        isMissing = true;
    }
    missing.closeObject();
    if (!isMissing) return callback();

    ask("Initial/GetSelectTemplateData", {{"data", missing.take()}},
        [answered = underLoading(callback)](int, const Reply&) { answered(); });
}

void CNetwork::applyTransfer(const Text& code, const Text& pass, Done callback) {
    ask("Initial/applyTransfer", {{"code", code}, {"pass", pass}}, [callback](int, const Reply& reply) {
        const int userId = reply.Int("userId");
        const Text uuId = reply.String("uuId");
        if (userId != 0 && !uuId.empty()) { // only for another account is the old one forgotten
            CSave& save = *CSave::I();
            const int oldUserId = save.getUserId();
            const Text oldUuId = save.getUUId();
            save.ResetUserId();
            if (!keepAccount(userId, uuId)) {
                // The code holds until the account is used here, so the player can try again.
                save.ResetUserId();
                save.setUserId(oldUserId, oldUuId);
                return callback(NET_ACCOUNT_NOT_STORED);
            }
            save.m_save = CSaveData(); // such as a birthday, which the new account may not have told yet
            save.m_localSave->displayId.clear();
            save.m_localSave->activeBattleId.clear();
            save.replaceCompleteMissionIdsLocal({}); // the new account's are announced anew
            save.deletePauseLog();
        }
        callback(reply.Int("success"));
    });
}

void CNetwork::makeTransfer(const Text& pass, Gives<Text> callback) {
    ask("Player/makeTransfer", {{"pass", pass}},
        [callback](int result, const Reply& reply) { callback(result, reply.String("code")); });
}

void CNetwork::RecordTutorialStatus(TUTORIAL_FLAG flagId, Done callback) {
    static const Vel::OrderedMap<TUTORIAL_FLAG, Text> tokens{{TUTORIAL_FLAG::SCENARIO1, "qz2kfm"},
        {TUTORIAL_FLAG::SCENARIO2, "t8wbne"}, {TUTORIAL_FLAG::DECK, "x4rgyd"},
        {TUTORIAL_FLAG::SCENARIO3, "p9ckzu"}, {TUTORIAL_FLAG::GACHA_RESULT, "m5tsbw"}};
    if (const Text* token = tokens.find(flagId)) engine::Device::track({*token});
    ask("Tutorial/RecordProgress", {{"finishId", int(flagId)}}, PIPELINE, callback);
}

void CNetwork::GetScenarioData(const Text& scenarioId, Done callback) {
    askScenario("Tutorial/GetScenario", {{"scenarioId", scenarioId}}, NET_NO_SCRIPT, callback);
}
