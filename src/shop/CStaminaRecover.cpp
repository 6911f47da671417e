/*
 * Lets the player restore stamina or arena stamina with gems or items, through one set of methods
 * that a Kind adapts to either value. open builds a list with a row for gems and one for each
 * usable stack of items, and a press on a row leads to ShowRecoverDialog. That checks the value
 * and the supply anew, then asks for confirmation or offers a shop. After a confirmation recover
 * sends the request, and its answer closes the dialogs and reports the outcome.
 */
#include "shop/CStaminaRecover.h"

#include "data/CData.h"
#include "data/Item.h"
#include "data/Parameter.h"
#include "engine/Numbers.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "net/CNetwork.h"
#include "net/CResource.h"
#include "net/NetResult.h"
#include "shell/dialogs/Confirm.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/overlay/Panel.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CSceneManager.h"
#include "shop/CShopManager.h"
#include "state/CSave.h"
#include "toolkit/CMSG.h"
#include "toolkit/Parts.h"

#include <cmath>

using engine::Object;

// What differs between the two recoveries: texts, parameters, and pointers to the members of CSave
// and CNetwork to call. Both constants below are filled by position, so a field that is added or
// moved here must be so there as well.
struct CStaminaRecover::Kind {
    const char* title;
    const char* effect;   // {0} pieces restore {1} points
    const char* question; // {0} what is used, {1} of {2} points become {3}, {4} pieces become {5}
    const char* full;     // refuses a full value; none: the server decides
    const char* refused;  // with the server's code
    // gems leads to the number of gems that one recovery costs, points to what it restores.
    GAME_PARAM_IDS gems, points;
    ITEM_EFFECT_TYPE item;
    int (CSave::*now)();
    int (CSave::*maximum)() const;
    void (CNetwork::*request)(const std::string&, int, CNetwork::Done);
};

const CStaminaRecover::Kind CStaminaRecover::STAMINA{
    "AP回復",
    "{0}個消費してAPを<color=#E3B459>{1}</color>回復する",
    "{0}を使用して\nAPを回復しますか？\n\n<color=#A03347>AP {1}/{2} → {3}/{2}\n{0} {4} → {5}</color>",
    nullptr,
    "これ以上回復できません",
    GAME_PARAM_IDS::STAMINA_RECOVER_GEM_NUM,
    GAME_PARAM_IDS::STAMINA_RECOVER_GEM,
    ITEM_EFFECT_TYPE::RECORVER,
    &CSave::getStamina,
    &CSave::getMaxStamina,
    &CNetwork::RecoverStamina,
};
const CStaminaRecover::Kind CStaminaRecover::ARENA_STAMINA{
    "闘技場挑戦権を回復",
    "{0}個消費して闘技場挑戦権を<color=#E3B459>{1}</color>回復する",
    "{0}を使用して\n闘技場挑戦権を回復しますか？\n\n"
    "<color=#A03347>闘技場挑戦権 {1}/{2} → {3}/{2}\n{0} {4} → {5}</color>",
    "すでに闘技場挑戦権は最大です",
    "これ以上回復できません\n error code {0}",
    GAME_PARAM_IDS::ARENA_STAMINA_GEM,
    GAME_PARAM_IDS::ARENA_STAMINA_GEM_RECOVER_NUM,
    ITEM_EFFECT_TYPE::ARENA_RECOVER,
    &CSave::getArenaStamina,
    &CSave::getMaxArenaStamina,
    &CNetwork::RecoverArenaStamina,
};

namespace {

constexpr const char* GEMS = "0"; // in place of an item's id
constexpr float ROW_HEIGHT = 121;
constexpr Panel GetStaminaRecover{"shop/stamina_recover"};

int parameter(GAME_PARAM_IDS id) {
    return CData::I()->GetGameParameterInt(id, GAME_PARAM_INDEX::VALUE1);
}

std::string gemName() {
    return CData::I()->GetGameParameterString(GAME_PARAM_IDS::CHARGED_ITEM_NAME, GAME_PARAM_INDEX::VALUE1);
}

} // namespace

// --- the list ---

std::optional<int> CStaminaRecover::pointsOf(const CTItem& item, int maximum) {
    if (item.value1 != "0") return engine::parseNumber<int>(item.value1);
    const auto percent = engine::parseNumber<float>(item.value2);
    if (item.type != ITEM_EFFECT_TYPE::RECORVER || !percent || *percent == 0) return std::nullopt;
    return int(std::floor(float(maximum) * (*percent / 100)));
}

void CStaminaRecover::open(const Kind& kind) {
    // dialogId is -1 until the dialog has been shown, so a second call can't add the rows twice.
    if (dialogId != -1) return;
    setGem(kind);
    setItems(kind);
    // The height depends on the number of rows, so this must follow setGem and setItems.
    adjustSize();
    const std::string title = &kind == &STAMINA ? CMSG::T("STAMINA_RECORVER_MESSAGE") : kind.title;
    dialogId = CSceneManager::I()->showScalableSingleDialog(
        title, "必要素材", "使用するアイテムを選択してください", &object(), 500, {});
}

void CStaminaRecover::setGem(const Kind& kind) {
    const int price = parameter(kind.gems);
    Object& row =
        addRow(gemName(), CMSG::F(kind.effect, price, parameter(kind.points)), CSave::I()->getRuby());
    parts::setPicture(row, "Icon", CResource::I()->getGemIcon());
    // kind can be captured by reference because both kinds are static constants that outlive the
    // rows. The price is the one shown in the row.
    row.find("Button")->get<engine::Button>()->click.add(
        this, [this, &kind, price] { ShowRecoverDialog(kind, GEMS, price); });
}

void CStaminaRecover::setItems(const Kind& kind) {
    for (const auto& stack : CSave::I()->GetItemListByType(kind.item)) {
        const CTItem* const item = CData::I()->GetItemData(stack->itemId);
        const auto points = item ? pointsOf(*item, (CSave::I()->*kind.maximum)()) : std::nullopt;
        // Stacks of unknown items, and of items that restore nothing here, get no row.
        if (!points) continue;
        Object& row = addRow(item->name, CMSG::F(kind.effect, 1, *points), stack->num);
        parts::setPicture(row, "Icon", CResource::I()->getItemIcon(item->id, CResource::normal));
        // The id is copied and the item looked up again when pressed, so the check then uses the
        // current supply.
        row.find("Button")->get<engine::Button>()->click.add(
            this, [this, &kind, id = item->id] { ShowRecoverDialog(kind, id, 1); });
    }
}

Object& CStaminaRecover::addRow(const std::string& name, const std::string& effect, int held) {
    Object& row = *engine::copy(*ItemNode, &object());
    row.setName(name);
    parts::write(row, "itemName", name);
    parts::write(row, "itemEffect", effect);
    parts::write(row, "hasNum", "x" + std::to_string(held));
    return row;
}

void CStaminaRecover::adjustSize() {
    object().setActive(true);
    // The template is a child too and is not counted. With gems and two items there are four
    // children, which gives 3 * 121 = 363; the rows lie at 0, -121 and -242, and the template, at
    // place -1, is hidden.
    object().setSize({object().size().x, ROW_HEIGHT * float(object().childCount() - 1)});
    for (Object* row : object().children()) {
        const int place = row->siblingIndex() - 1; // the first child is the template
        row->setPosition({0, -ROW_HEIGHT * float(place)});
        row->setActive(place >= 0);
    }
}

// --- a row was chosen ---

void CStaminaRecover::ShowRecoverDialog(const Kind& kind, const std::string& itemId, int useNum) {
    CSave& save = *CSave::I();
    const int now = (save.*kind.now)(), maximum = (save.*kind.maximum)();
    // Ordinary stamina has no text for this, so a full value is not stopped here and the server
    // decides.
    if (kind.full && now >= maximum) return notice("注意", kind.full);

    const bool isGems = itemId == GEMS;
    const CTItem* const item = isGems ? nullptr : CData::I()->GetItemData(itemId);
    const auto points = isGems ? parameter(kind.points) : item ? pointsOf(*item, maximum) : std::nullopt;
    // Past this line item is set unless gems are used, which the texts below rely on.
    if (!points) return;

    const int held = isGems ? save.getRuby() : save.GetHasItemNum(itemId);
    // Too few gems lead to the default shop, too few items to the merchant's.
    if (held < useNum)
        return isGems ? offerShop(CMSG::T("GEM_SHORTAGE_TITLE"), CMSG::T("GEM_SHORTAGE_TEXT"),
                            CData::DEFAULT_SHOP_ID)
                      : offerShop(CMSG::T("COMMON_ITEM_SHORTAGE_MESSAGE", std::string("回復アイテム")),
                            "回復アイテムを\n購入しに行きますか？", CData::MERCHANT_SHOP_ID);

    // With 20 of 130 points, an item worth 65 and 3 of them held, the question shows 20/130 →
    // 85/130 and 3 → 2.
    CSceneManager::I()->showPaymentDialog(kind.title,
        CMSG::F(
            kind.question, isGems ? gemName() : item->name, now, maximum, now + *points, held, held - useNum),
        then([=, this, &kind](int question) { recover(kind, itemId, useNum, question); }));
}

// For gems the request carries GEMS as the item id and the price as the number. The dialogs close
// whatever the result, and the header is brought up to date before the player is told.
void CStaminaRecover::recover(const Kind& kind, const std::string& itemId, int useNum, int question) {
    (CNetwork::I()->*kind.request)(itemId, useNum, underLoading(then([this, &kind, question](int result) {
        close(question);
        if (auto* overlay = COverlayManager::I()) overlay->UpdateHomeHeader();
        if (result == NET_TRANSPORT_FAILED) return; // nobody knows whether it was refused
        notice(kind.title, result == NET_OK ? "回復しました" : CMSG::F(kind.refused, result));
    })));
}

void CStaminaRecover::offerShop(const std::string& title, const std::string& message, const char* shopId) {
    // The shop opens first and the dialogs close after it. Refusing has no action of its own, so
    // the list stays for another choice.
    CSceneManager::I()->showSelectDialog(title, message, then([this, shopId](int question) {
        CShopManager::openShop(shopId);
        close(question);
    }),
        {});
}

// With the list, and so with this.
void CStaminaRecover::close(int question) {
    CSceneManager& scenes = *CSceneManager::I();
    // Either dialog may be gone by the time an answer arrives, so each is hidden only if it is
    // still open.
    if (scenes.isDialogOpen(question)) scenes.hideSelectDialog(question);
    if (scenes.isDialogOpen(dialogId)) scenes.hideScalableSingleDialog(dialogId);
}

// --- through the scene manager ---

void CSceneManager::showStaminaRecoverDialog() {
    // If the panel gives no object, nothing is shown.
    if (Object* list = GetStaminaRecover()) list->get<CStaminaRecover>()->ShowStaminaRecoverDialog();
}

void CSceneManager::showArenaStaminaRecoverDialog() {
    if (Object* list = GetStaminaRecover()) list->get<CStaminaRecover>()->ShowArenaStaminaRecoverDialog();
}
