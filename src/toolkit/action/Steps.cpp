/*
 * Each factory here only stores its arguments in a new node; nothing is called, sent or switched
 * until that node runs. Callback, SendMessage and SetActive act in update and then call End, while
 * CFookScreenTouch acts in start and uses update just to finish. A missing owner or target is no
 * error: the work is skipped and the node still ends.
 */
#include "toolkit/action/Steps.h"

#include "shell/effects/CEffectManager.h"
#include "toolkit/Log.h"

namespace Vel {

std::shared_ptr<Callback> Callback::create(engine::Living* owner, std::function<void()> action) {
    return create(engine::nobody, [owner = engine::Ref(owner), action = std::move(action)] {
        // Both are tested at the time of the call: the owner may go while the node waits its turn,
        // and calling an empty std::function would throw.
        if (owner && action) action();
    });
}

std::shared_ptr<Callback> Callback::create(engine::Nobody, std::function<void()> action) {
    auto callback = makeNode<Callback>();
    callback->m_Action = std::move(action);
    return callback;
}

void Callback::update(float) {
    if (m_Action) m_Action();
    End();
}

std::shared_ptr<SendMessage> SendMessage::create(
    engine::Ref<engine::Object> node, std::string message, engine::Value value) {
    auto sending = makeNode<SendMessage>(std::move(node));
    sending->m_strMessage = std::move(message);
    sending->m_Value = std::move(value);
    return sending;
}

void SendMessage::update(float) {
    engine::Object* target = getNode();
    // A missing target is passed over silently; the log is for an object that is there but has no
    // taker.
    if (target && !target->send(m_strMessage, m_Value))
        C::LOG_E("nothing on " + target->path() + " takes the message " + m_strMessage);
    End();
}

std::shared_ptr<SetActive> SetActive::create(engine::Ref<engine::Object> target, bool active) {
    auto setting = makeNode<SetActive>(std::move(target));
    setting->m_bActive = active;
    return setting;
}

void SetActive::update(float) {
    if (engine::Object* target = getNode()) target->setActive(m_bActive);
    End();
}

std::shared_ptr<CFookScreenTouch> CFookScreenTouch::create(bool fook, engine::Callback<void()> e) {
    auto fooking = makeNode<CFookScreenTouch>();
    fooking->m_bFook = fook;
    fooking->m_eCallback = std::move(e);
    return fooking;
}

void CFookScreenTouch::start() {
    CEffectManager* effects = CEffectManager::I();
    // Without a manager nothing is hooked, yet update still ends the node.
    if (!effects) return;
    if (m_bFook)
        effects->setOnTouch(m_eCallback);
    else
        effects->setOffTouch();
}

void CFookScreenTouch::update(float delta) {
    Node::update(delta);
    End();
}

} // namespace Vel
