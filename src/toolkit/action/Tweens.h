// Nodes that change one property of an object along their ease.
//
// "To" nodes start from what the object has when their turn comes, and set the property on every tick. "By"
// nodes only add to it, so several may run on one object. When the object is destroyed, they change nothing
// and end on time.
#pragma once

#include "engine/draw/Image.h"
#include "engine/text/Lettering.h"
#include "toolkit/Paint.h"
#include "toolkit/action/Node.h"

#include <string>

namespace Vel {

// The shape of the first family: a property of the object itself, by its getter and setter.
template <auto GET, auto SET>
class PropertyTo : public Node {
public:
    static std::shared_ptr<PropertyTo> create(
        engine::Ref<engine::Object> node, engine::Vec3 to, float endTime, Ease ease = Ease::LINEAR) {
        auto tween = makeNode<PropertyTo>(std::move(node), endTime, ease);
        tween->m_To = to;
        return tween;
    }

    void start() override {
        if (getNode()) m_From = (getNode()->*GET)();
    }
    void update(float delta) override {
        Node::update(delta);
        if (getNode()) (getNode()->*SET)(m_From + (m_To - m_From) * m_fETime);
    }

protected:
    engine::Vec3 m_From, m_To;
};

template <auto GET, auto SET>
class PropertyBy : public Node {
public:
    static std::shared_ptr<PropertyBy> create(
        engine::Ref<engine::Object> node, engine::Vec3 by, float endTime, Ease ease = Ease::LINEAR) {
        auto tween = makeNode<PropertyBy>(std::move(node), endTime, ease);
        tween->m_By = by;
        return tween;
    }

    void start() override { m_fOldETime = 0; }
    void update(float delta) override {
        Node::update(delta);
        if (getNode()) (getNode()->*SET)((getNode()->*GET)() + m_By * (m_fETime - m_fOldETime));
        m_fOldETime = m_fETime;
    }

private:
    engine::Vec3 m_By;
    float m_fOldETime = 0;
};

using MoveTo = PropertyTo<&engine::Object::position, &engine::Object::setPosition>;
using MoveBy = PropertyBy<&engine::Object::position, &engine::Object::setPosition>;
using ScaleTo = PropertyTo<&engine::Object::scale, &engine::Object::setScale>;

// Angles in degrees, followed as plain numbers: from 350 to 10 it turns all the way back.
class RotateTo : public PropertyTo<&engine::Object::rotation, &engine::Object::setRotation> {
public:
    static constexpr float NO_ROTATE_AXIS = 100100096.0f; // leaves this axis at its angle

    static std::shared_ptr<RotateTo> create(
        engine::Ref<engine::Object> node, engine::Vec3 to, float endTime, Ease ease = Ease::LINEAR);
    static std::shared_ptr<RotateTo> create(
        engine::Ref<engine::Object> node, float ZTo, float endTime, Ease ease = Ease::LINEAR);
    void start() override;
};

class RotateBy : public PropertyBy<&engine::Object::rotation, &engine::Object::setRotation> {
public:
    using PropertyBy::create;
    static NodeRef create(
        engine::Ref<engine::Object> node, float ZBy, float endTime, Ease ease = Ease::LINEAR) {
        return create(std::move(node), engine::Vec3(0, 0, ZBy), endTime, ease);
    }
};

// The size of a sprite as it is drawn, or else of the object's rectangle.
class SizeTo : public Node {
public:
    static std::shared_ptr<SizeTo> create(
        engine::Ref<engine::Object> node, engine::Vec2 to, float endTime, Ease ease = Ease::LINEAR);
    void start() override;
    void update(float delta) override;

private:
    engine::Vec2 m_From, m_To;
};

// The colour of a picture, text or sprite.
class ColorTo : public Node {
public:
    static std::shared_ptr<ColorTo> create(
        engine::Ref<engine::Object> node, engine::Color to, float endTime, Ease ease = Ease::LINEAR);
    void start() override { m_From = m_Target.color(); }
    void update(float delta) override;

private:
    Paint m_Target;
    engine::Color m_From, m_To;
};

// How solid an object is: with all below it when it has a canvas group, else by its own picture or text.
class FadeTo : public Node {
public:
    static std::shared_ptr<FadeTo> create(
        engine::Ref<engine::Object> node, float to, float endTime, Ease ease = Ease::LINEAR);
    void start() override { m_fFrom = m_Target.color().a; }
    void update(float delta) override;

private:
    Paint m_Target;
    float m_fFrom = 0, m_fTo = 0;
};

// How far a gauge is filled.
class FillTo : public Node {
public:
    static std::shared_ptr<FillTo> create(
        engine::Ref<engine::Object> node, float from, float to, float endTime, Ease ease = Ease::LINEAR);
    void update(float delta) override;

private:
    engine::Ref<engine::Image> m_image;
    float m_amountFrom = 0, m_amountTo = 0;
};

// A number that counts in a text, written by a pattern such as "#,0".
class NumberTo : public Node {
public:
    static std::shared_ptr<NumberTo> create(engine::Ref<engine::Object> node, double from, double to,
        float endTime, std::string format, Ease ease = Ease::LINEAR);
    void update(float delta) override;

private:
    engine::Ref<engine::Lettering> m_Text;
    double m_nNumberFrom = 0, m_nNumberTo = 0; // a float would change the last digits of large ones
    std::string m_toStringFormat;
};

// A unit's hit points, counting on its number display. They show the first number at once.
class NumberToUnitHP : public Node {
public:
    static std::shared_ptr<NumberToUnitHP> create(
        engine::Ref<engine::Object> node, int from, int to, float endTime, Ease ease = Ease::LINEAR);
    void update(float delta) override;

private:
    void show(int number);
    int nFrom = 0, nTo = 0;
};

// Shakes an object, harder and harder, and leaves it where it was.
class Quake : public Node {
public:
    enum class PATTERN { NONE, HORIZON, VERTICAL, ALL };

    static std::shared_ptr<Quake> create(engine::Ref<engine::Object> node, PATTERN pattern, float width,
        float height, float endTime, Ease ease = Ease::LINEAR);
    void start() override;
    void update(float delta) override;

private:
    engine::Vec3 offset() const;

    PATTERN m_ePattern = PATTERN::NONE;
    engine::Vec3 m_From;
    float m_fWidth = 0, m_fHeight = 0;
};

} // namespace Vel
