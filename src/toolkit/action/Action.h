// The component that runs nodes, and the base of most screens and managers.
//
//     runAction(Vel::Sequence::create({
//         Vel::MoveTo::create(&object(), {0, 100}, 0.3f, Vel::Ease::QUAD_OUT),
//         Vel::Callback::create(this, [this] { showList(); }),
//     }));
#pragma once

#include "engine/Component.h"
#include "toolkit/action/Node.h"

#include <optional>
#include <vector>

namespace Vel {

using BaseBehaviour = engine::Component;

class Action : public BaseBehaviour {
public:
    // Runs a node from the next tick on and answers its id; 0 for none. Before start() has run, the node is
    // lost.
    int runAction(NodeRef node);
    // The same for a list; the ids are added to those given.
    void runActions(const std::vector<NodeRef>& nodes, std::vector<int>& ids);

    // Ends a node where it stands: what it was moving stays half-way. Nodes inside of others are not looked
    // for.
    void stopAction(int nId);
    void stopAllAction();

    // Subclasses that have these of their own call them first.
    void start() override;
    void frame() override;
    void lateFrame() override;
    void destroyed() override;

    REFLECT(Action)

private:
    void UpdateAction(bool lateTick);

    std::optional<std::vector<NodeRef>> m_actionList; // none before the start
};

} // namespace Vel
