// A present in the box. A tap receives it.
#pragma once

#include "engine/Component.h"
#include "shell/lists/IListNode.h"

struct CSavePresent;

class CPresentListNode : public engine::Component, public IListNode {
public:
    void UpdateData(const ListItem& item) override;
    void onTap();
    REFLECT(CPresentListNode, onTap)

private:
    std::shared_ptr<CSavePresent> m_Data;
};
