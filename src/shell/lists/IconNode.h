// The base of all nodes that show a unit or a piece of equipment in a grid: its icon, small marks on it, and
// a line of text. Tapped, it tells its list; what holding it does is up to the kind of node.
//
// The marks are children of the node's template, and the kind of node says which of them are seen:
//
//     void CPickNode::UpdateData(const ListItem& item) {
//         const auto card = take<CSaveCard>(item);
//         if (!card) return;
//         const bool isSelected = COverlayManager::I()->IsSelectedCard(card->id);
//         draw(*card, {{"selected", isSelected}, {"inDeck", !isSelected && isInDeck(*card)}},
//             statusLine(*card, CData::I()->getCharacterData(card->tid)));
//     }
#pragma once

#include "engine/draw/Image.h"
#include "shell/lists/IListNode.h"
#include "state/CSaveCard.h"
#include "state/CSaveEquip.h"
#include "toolkit/action/Action.h"

#include <stdexcept>

struct CTEquip;

class IconNode : public Vel::BaseBehaviour, public IListNode {
public:
    void setChildren() override;
    REFLECT(IconNode)

    // The entry that empties a slot: a record with this id, of the unit or equipment with this id.
    static constexpr std::string_view REMOVE = "remove";

    // The value that the list is sorted by, where the icon does not tell it. The stats are read from
    // `values`: the unit or equipment at its level, or as it stands in the tables. None: an empty line.
    static std::string statusLine(const CSaveCard& card, const CTCharacter* values);
    static std::string statusLine(const CSaveEquip& piece, const CTEquip* values);

protected:
    // Notes the item and returns its record; none without an item. An item of another kind throws.
    template <class Record>
    std::shared_ptr<Record> take(const ListItem& item) {
        m_Data = item;
        auto record = item.as<Record>();
        if (item && !record) throw std::logic_error("a list node got an item of another kind");
        return record;
    }

    using Marks = std::initializer_list<std::pair<const char*, bool>>;
    void draw(const CSaveCard& card, Marks marks, const std::string& status = "");
    void draw(const CSaveEquip& piece, Marks marks, const std::string& status = "");

    virtual void showDetail() {} // it was held

    engine::Image& baseImage() const { return *object().get<engine::Image>(); }

    ListItem m_Data;

private:
    void write(Marks marks, const std::string& status);
};
