// Nodes that run other nodes.
#pragma once

#include "toolkit/action/Node.h"

#include <vector>

namespace Vel {

// What sequences and spawns share: their nodes, all of which begin anew with them.
class Composite : public Node {
public:
    void addAction(NodeRef action); // none is left out
    void start() override;
    bool isOnItsWay() const override;

protected:
    std::vector<NodeRef> m_Targets;
};

// One node after another. The next one starts two ticks after the tick on which the last one ended.
class Sequence : public Composite {
public:
    static std::shared_ptr<Sequence> create(std::vector<NodeRef> actionArgs = {});

    void start() override;
    void update(float delta) override;

private:
    std::size_t m_nTargetIndex = 0;
};

// All nodes together. Ends one tick after the last of them.
class Spawn : public Composite {
public:
    static std::shared_ptr<Spawn> create(std::vector<NodeRef> actionArgs = {});

    void update(float delta) override;
};

// One node again and again: so many times, or below 1 until it is stopped. Its count goes on when it is
// restarted, so a finished one ends again at once.
class Repeat : public Node {
public:
    static std::shared_ptr<Repeat> create(NodeRef node, int count = 0);

    void update(float delta) override;
    bool isOnItsWay() const override { return m_Target->isOnItsWay(); }

private:
    NodeRef m_Target;
    int m_nRepeatCount = 0;
    int m_nRepeatCountMax = 0;
};

} // namespace Vel
