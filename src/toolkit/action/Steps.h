// Nodes that wait, call, and switch things on and off. All but Wait do their work on their first tick and end
// with it.
#pragma once

#include "engine/Callback.h"
#include "toolkit/action/Node.h"

#include <functional>
#include <string>

namespace Vel {

// Time passing.
class Wait : public Node {
public:
    static std::shared_ptr<Wait> create(float endTime, Ease ease = Ease::LINEAR) {
        return makeNode<Wait>(nullptr, endTime, ease);
    }
};

// A call. It belongs to its owner and is left out when that has been destroyed.
class Callback : public Node {
public:
    static std::shared_ptr<Callback> create(engine::Living* owner, std::function<void()> action);
    static std::shared_ptr<Callback> create(engine::Nobody, std::function<void()> action);

    void update(float delta) override;

private:
    std::function<void()> m_Action;
};

// Calls an operation by name on the components of an object.
class SendMessage : public Node {
public:
    static std::shared_ptr<SendMessage> create(
        engine::Ref<engine::Object> node, std::string message, engine::Value value = {});

    void update(float delta) override;

private:
    std::string m_strMessage;
    engine::Value m_Value;
};

// Shows or hides an object.
class SetActive : public Node {
public:
    static std::shared_ptr<SetActive> create(engine::Ref<engine::Object> target, bool active);

    void update(float delta) override;

private:
    bool m_bActive = false;
};

// Turns taps anywhere on the screen into calls, or stops that.
class CFookScreenTouch : public Node {
public:
    static std::shared_ptr<CFookScreenTouch> create(bool fook, engine::Callback<void()> e = {});

    void start() override;
    void update(float delta) override;

private:
    bool m_bFook = false;
    engine::Callback<void()> m_eCallback;
};

} // namespace Vel
