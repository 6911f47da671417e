// The presents in the dialog that shows all of them at once.
#pragma once

#include "engine/scene/Template.h"
#include "shell/lists/IListNode.h"

class CAllItemReceivePopup : public engine::Component {
public:
    // Only the latest list stays: a second dialog empties the first.
    void showReceiveList(const ListItems& presents);

    engine::Template presentNodeTemplate;
    REFLECT(CAllItemReceivePopup, presentNodeTemplate)

private:
    static inline engine::Ref<engine::Object> showingList;
};

// An entry of the server's reply: its icon and how many.
class CPresentItemNode : public engine::Component, public IListNode {
public:
    void UpdateData(const ListItem& item) override;
    REFLECT(CPresentItemNode)
};
