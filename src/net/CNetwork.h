// The game-server client. Every action of the player that reads or changes the server's data is one operation
// here.
//
// An operation posts its path and fields, ciphered. The reply is decoded on a thread of its own; on the main
// thread its common parts are applied first (master tables, the player's data, events to report), then the
// callback runs once with an integer result (NetResult, or an outcome of the operation) and the operation's
// values. Server states that end the game (maintenance, an update, a stopped account) show their dialog
// instead and lead back to the title.
//
//   CNetwork.cpp  the way of a request and of its reply
//   operations/   what each operation sends, and reads off its reply
#pragma once

#include "data/Enums.h"
#include "engine/Callback.h"
#include "engine/Object.h"
#include "toolkit/DataStore.h"

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

struct CBattleResultData;
struct CSaveCard;
struct CSaveFriend;
struct CSavePresent;
struct CSaveSupportUnit;
struct CTGachaResult;
struct CTNextGachaData;
struct CTShopItem;
enum class GACHA_TYPE;

namespace engine {
struct HttpRequest;
class HttpTransfer;
class Texture;
}

enum class ASSET_BUNDLE_TYPE { TUTORIAL, ALL };
REFLECT_ENUM(ASSET_BUNDLE_TYPE, TUTORIAL, ALL)

class CNetwork : public engine::Component {
public:
    using Text = std::string;
    using Texts = std::vector<std::string>;
    using Reply = Vel::DataStore;
    using Done = engine::Callback<void(int result)>;
    using Answered = engine::Callback<void(int result, Vel::DataRef reply)>;
    template <class... Values>
    using Gives = engine::Callback<void(int result, Values...)>;

    // The one client, which outlives every scene; none before it woke.
    static CNetwork* I();

    // The base addresses; each ends in "/".
    static const Text& NETWORK_URL();
    static const Text& NOTICE_URL();
    static const Text& ASSET_BUNDLE_URL();

    static const Text NETWORK_ERROR_TITLE, NETWORK_ERROR_MESSAGE;

    // Posts an operation: "Area/Action" with its fields. Without fields nothing happens. With an empty path,
    // or while the server is left out, it succeeds at once with an empty reply.
    void RunNetwork(const Text& url, Vel::DataRef param, Answered callback);

    // --- account and start-up ---

    void RequestMakeUserData(Done callback);
    void GetTemplateAllData(Done callback);
    void GetFirstAllData(Done callback);
    void CheckTitleLoginBonus(Done callback);
    void CheckHourlyData(Done callback);
    void ResetSaveData(const Text& nextSceneName, Done callback);
    // Asks for the master tables that are missing, given as key and class name in turn; calls back in any
    // case.
    void GetSelectTemplateData(engine::Callback<void()> callback, const Texts& pairs);
    void applyTransfer(const Text& code, const Text& pass, Done callback);
    void makeTransfer(const Text& pass, Gives<Text> callback); // the transfer id
    void RecordTutorialStatus(TUTORIAL_FLAG flagId, Done callback);
    void GetScenarioData(const Text& scenarioId, Done callback);
    // The debug pages call these; the server has no such operations, so they do nothing and never call back.
    void OperateStamina(const Text&, Done) {}
    void OperateMoney(const Text&, Done) {}
    void OperateRuby(const Text&, Done) {}
    void OperateExp(const Text&, Done) {}
    void OperateTutorial(Done) {}

    // --- decks, units, equipment ---

    void ChangeDeck(Done callback); // all changes at once; 1 without asking when there are none
    void AddCharaExp(const CSaveCard& card, Gives<int> callback); // levels gained
    void EvolutionCharacter(const Text& id, Done callback);
    void ReleaseCharacter(const Text& id, Gives<std::shared_ptr<CSaveCard>> callback);
    void ChangeFavorite(const CSaveCard& card, Done callback);
    void LuckLevelUp(const Text& cardId, Done callback);
    void MysteryLevelUp(const Text& cardId, int useNum, int useBookNum, Done callback);
    void ChangeSkill(const Text& cardId, const Text& skillId, SKILL_TYPE type, Done callback);
    void ChangeSkillAtOnce(const CSaveCard* card, Done callback);
    void MasterSkill(const CSaveCard* card, const Text& skillId, Done callback);
    void ReinforceEquip(const Text& targetId, int addNum, Done callback);
    void EvolutionEquip(const Text& equipId, const Texts& feedList, Done callback);
    void ChangeEquipLock(const Text& equipId, bool locked, Done callback);
    void SellEquip(const Texts& sellList, Done callback);
    void SellFragment(const Vel::OrderedMap<Text, int>& sellList, Done callback);

    // --- quests and battles ---

    void StartMidmap(const Text& mapId, int difficulty, Done callback);
    void CheckRelease(const Text& midmapId,
        Gives<std::optional<Texts>> callback); // the newly released quests
    void StartScenario(const Text& questId, const Text& battleId, const Text& scenarioId, Done callback);
    void CompleteScenario(const Text& questId, const Text& battleId, const Text& scenarioId,
        Gives<bool> callback); // whether it cleared the quest
    void StartQuestScenario(const Text& questId, const Text& scenarioId, Done callback);
    void CompleteQuestScenario(const Text& questId, const Text& scenarioId, Done callback);
    void RecieveMissionReward(const Text& questId, int difficulty, int step,
        Gives<Text> callback); // the item
    void GetEnemyData(const Text& battleId, int difficulty, Done callback);
    void StartBattle(const Text& mapId, int deckIndex, int difficulty, Done callback);
    using Rewards = std::vector<Vel::DataRef>;
    void SkipBattle(const Text& mapId, int difficulty, int useTicketNum,
        Gives<Vel::DataRef, std::vector<Rewards>, std::vector<int>> callback); // rewards, experience by run
    void ContinueHealBattle(const Text& mapId, int difficulty, Done callback);
    void EndBattle(
        const Text& battleLog, int difficulty, const Text& stars, Gives<CBattleResultData> callback);
    void EndBattleLose(int difficulty, Done callback);
    void RepairBattle(bool arena, Done callback);

    // --- arenas and events ---

    void ArenaTop(Answered callback);
    void ArenaRivals(Gives<std::optional<Rewards>> callback);
    // Does not call back when there is no such list.
    void ArenaLog(const Text& arenaId, int type, engine::Callback<void(Vel::Value)> callback);
    void ArenaRanking(Answered callback);
    void StartArena(
        int useStaminas, int index, const Text& arenaId, const Text& userId, int idx, Done callback);
    void EndArena(const Text& battleLog, bool win, Answered callback);
    void StartEvent(const Text& eventId, Done callback);
    void EventRanking(const Text& eventId, Done callback);

    // --- shops, gachas, payment ---

    void GetGachaDataAll(Done callback);
    void GetTutorialGachaData(Gives<Text> callback); // the gacha's id
    using Draws = std::vector<CTGachaResult>;
    using NextDraws = Vel::OrderedMap<Text, CTNextGachaData>;
    void LotGacha(const Text& gachaId, GACHA_TYPE type, Gives<const Draws&, const NextDraws&> callback);
    void PlayScratch(const Text& scratchId, int place, Done callback);
    void RenewScratch(const Text& scratchId, Done callback);
    void GetShopList(Done callback);
    void BuyStone(const Text& shopId, int seq, Done callback);
    void ExchangeShopItem(const CTShopItem& shopItem, int num, Done callback);
    void CheckPurchaseLimit(Gives<int> callback); // spent this month
    void SetBirthDay(int year, int month, int day, Done callback);
    void purchaseReciept(const Text& receipt, Done callback);
    void RecoverStamina(const Text& itemId, int useNum, Done callback);
    void RecoverArenaStamina(const Text& itemId, int useNum, Done callback);
    void ExtendEquipFrameNum(Done callback);

    // --- friends, missions, presents, profile ---

    using Friend = std::shared_ptr<CSaveFriend>;
    using Supporters = std::vector<std::shared_ptr<CSaveSupportUnit>>;
    void SearchFriend(const Text& friendId, Gives<Friend> callback);
    void FriendRequest(const Text& friendId, Done callback);
    void ProcessRequest(const CSaveFriend* friend_, Done callback);
    void CancelRequest(const CSaveFriend* friend_, Done callback);
    void DeleteFriend(const CSaveFriend* friend_, Done callback); // does not call back without a friend
    void GetFriendProfile(int friendId, Gives<int, Friend, Supporters> callback);
    void ReceiveMissinoReward(const Text& missionId, Done callback);
    void ReceiveMissinoRewards(const Texts& missionIds, Done callback);
    void ResetPresent(Done callback);
    void RecievePresent(const Texts& ids, engine::Callback<void(std::optional<Rewards>, int)> callback);
    void recordPresent(Gives<std::vector<std::shared_ptr<CSavePresent>>> callback);
    void addPresentTest(Done callback);
    void ChangeProfile(Vel::DataRef data, Done callback);

    // --- plain pages and pictures, without cipher ---

    // Gets a page below NETWORK_URL. The failure is called instead where the page could not be had.
    void simpleRunNetwork(
        const Text& url, engine::Callback<void(Text)> callback, engine::Callback<void()> failure = {});
    void GetBannerImageAsync(
        const Text& imageId, engine::Callback<void(std::shared_ptr<engine::Texture>)> callback);

    // --- downloads ---

    // The versions of the game's pictures and sounds that are still to be installed.
    void CheckAssetBundleVersion(ASSET_BUNDLE_TYPE checkType, Gives<std::vector<Vel::DataRef>> callback);
    // The single bundles on the content host that the device has no hash of, and the host's list as JSON.
    void CheckAssetBundleVersion_(ASSET_BUNDLE_TYPE checkType, Gives<Texts, Text> callback);
    // The archives of a version; none when they cannot be told, and then a dialog leads back to the title.
    void AssetBundleZipList(
        const Text& version, const Text& hash, engine::Callback<void(std::optional<Texts>)> callback);
    // Returns the running download, then calls back with 1 and the number of files in it, or with 0 and 0.
    std::shared_ptr<engine::HttpTransfer> downloadAssetZip(
        const Text& version, const Text& zipFileName, Gives<int> callback);
    void downloadAsset(const Text& name, Done callback);

    void created() override;
    void frame() override;
    void destroyed() override { m_ActionList.clear(); } // replies that wait would keep this alive

    REFLECT(CNetwork)

private:
    // How an operation's result is read.
    enum Result {
        PIPELINE, // as the transport and the reply's "success" say
        REPLY,    // the reply's "success"; 0 without one, so also when the server is left out
    };
    using Fields = std::initializer_list<std::pair<std::string, Vel::Value>>;

    // Most operations: some fields, and nothing but the result comes back.
    void ask(const Text& path, Fields fields, Result rule, Done callback);
    // The others read the reply before they call back, or hand it on. When that throws, because a value is of
    // another kind than promised, they read an undecodable reply instead: every caller gets its call.
    void ask(const Text& path, Fields fields, std::function<void(int, const Reply&)> read);
    void ask(const Text& path, Fields fields, std::function<void(int, Vel::DataRef)> read);
    void askFriend(const Text& path, const CSaveFriend& friend_, Done callback);
    void askScenario(const Text& path, Fields fields, int missing, Done callback);

    // Which player a request comes from; before there is an account, the one that all new players share.
    static const Text& AK();

    // The post of a ciphered form, and the plain GET. Both call back with NET_OK and the text of a 200.
    void htmlAccess(const Text& url, const Text& jsonParam, const Text& keyJson, Gives<const Text&> callback);
    void simpleHtmlAccess(const Text& url, Gives<const Text&> callback);
    void access(const engine::HttpRequest& request, int refused, Gives<const Text&> callback);

    void received(int result, const Text& text, Answered callback);
    void AfterRunNetwork(Vel::DataRef retParam, Answered callback);
    void handle(Vel::DataRef reply, const Answered& callback);
    bool endsGame(int code, const Reply& reply);
    void applyPlayer(Vel::DataRef reply, Answered callback);
    // Calls back. The player reads one sentence of what failed: the caller's own, or else the common one.
    void endFailed(int code, const std::function<void()>& callBack);
    void returnToTitle();

    // The ids of requests whose reply is still to come, or was lost, by what they ask for. The same request
    // keeps its id, whatever was asked in between: the server knows it by that, and takes no payment twice. Who
    // comes from the title has seen what was paid, and pays anew.
    std::map<Text, Text> unanswered_;

    int errorDialog_ = -1; // the common sentence that was shown last
    // What is to be done with replies, in the order in which they came: each is decoded, then handled.
    std::deque<std::function<void()>> m_ActionList;
    bool isHandling_ = false; // the first one still, over some frames
};
