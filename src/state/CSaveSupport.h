// Units lent between players: those that the player lends, and those that others offer for a battle.
#pragma once

#include "state/CSaveCard.h"
#include "state/CSaveEquip.h"

struct CTAlly;

// The unit that the player lends for an element.
struct CSavePlayerSupport {
    Element element{};
    std::string cardId = "0", equipId = "0"; // "0" for none
    REFLECT(CSavePlayerSupport, element, cardId, equipId)
};

struct CSavePlayerSupportDeck {
    std::vector<std::shared_ptr<CSavePlayerSupport>> list; // as it arrived
    Vel::OrderedMap<Element, std::shared_ptr<CSavePlayerSupport>>
        dict; // a slot for every element and one for all

    void Update();
    bool IsDeckChanged() const { return isDeckChanged; } // here, and not sent yet

    // Refuses a unit of another element. The slot's equipment stays where the new unit can wear it. A card or
    // piece with the id "remove" empties the slot.
    void SetCard(Element element, const CSaveCard* card);
    void SetEquip(Element element, const CSaveEquip* piece);

    // Empties the slots that the support screens offer.
    void DismissFriendDeck();

    // The slots as requests carry them.
    std::vector<Vel::Value> ToServerData() const;

private:
    CSavePlayerSupport* slot(Element element) const;

    bool isDeckChanged = false;
};

// A unit that can be borrowed for a battle, from another player or from the battle itself.
struct CSaveSupportUnit : CSaveCard {
    int seq = 0;
    Element element{};   // the slot in which its owner lends it
    std::string equipId; // master equipment
    int equipExp = 0, equipLevel = 0;
    std::string lastLogin;
    std::string supporterId; // the owner's user id
    std::string name, message;
    bool isNpc = false;
    bool isFriend = false;

    void Update() override;

    // A unit that a battle itself offers; none without the row.
    static std::shared_ptr<CSaveSupportUnit> CreateNPCData(const CTAlly* ally);

    REFLECT(CSaveSupportUnit, seq, element, equipId, equipExp, equipLevel, lastLogin, supporterId, name,
        message, isNpc, isFriend)
};

struct CSaveSupportList {
    using Units = std::vector<std::shared_ptr<CSaveSupportUnit>>;

    Units list;                                   // as it arrived
    Units sortedList;                             // friends first
    Vel::OrderedMap<Element, Units> elementDict;  // by the slot in which they are lent
    Vel::OrderedMap<EQUIP_TYPE, Units> equipDict; // by their weapon

    void Update();
};
