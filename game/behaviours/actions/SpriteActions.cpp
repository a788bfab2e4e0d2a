#include "engine/animation/StateMachine.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/order/SortingLayers.h"
#include "engine/scene/SceneObject.h"
#include "game/behaviours/actions/RepeatableAction.h"
#include "game/kit/Hsv.h"
#include "game/kit/Lists.h"
#include "game/kit/Maths.h"

// Machine actions on pictures, colours and the order of drawing.
namespace {

/// Shows one picture of a list; none for an index outside of it.
class ChangeSprite : public InstantAction {
public:
    ObjectTarget sceneObject;
    std::vector<Ref<Sprite>> spriteArray;
    Var<int> index;

    static void Describe(TypeBuilder<ChangeSprite>& type) {
        type.Name("Game", "ChangeSprite");
        type.Base<InstantAction>();
        type.Field("sceneObject", &ChangeSprite::sceneObject);
        type.Field("spriteArray", &ChangeSprite::spriteArray);
        type.Field("index", &ChangeSprite::index);
    }

protected:
    void Act() override {
        if (auto renderer = ComponentOf<SpriteRenderer>(sceneObject))
            renderer->sprite = Kit::At(spriteArray, index.Get());
    }
};

/// The same with an array variable. An index outside of it changes nothing.
class ChangeSpriteWithVariables : public InstantAction {
public:
    ObjectTarget sceneObject;
    Var<std::vector<Value>> spriteArray;
    Var<int> index;

    static void Describe(TypeBuilder<ChangeSpriteWithVariables>& type) {
        type.Name("Game", "ChangeSpriteWithVariables");
        type.Base<InstantAction>();
        type.Field("sceneObject", &ChangeSpriteWithVariables::sceneObject);
        type.Field("spriteArray", &ChangeSpriteWithVariables::spriteArray);
        type.Field("index", &ChangeSpriteWithVariables::index);
    }

protected:
    void Act() override {
        Ref<SpriteRenderer> renderer = ComponentOf<SpriteRenderer>(sceneObject);
        const Value sprite = Kit::At(spriteArray.Get(), index.Get());
        if (renderer && !sprite.IsNothing() && sprite.Fits<Ref<Sprite>>()) renderer->sprite = sprite.To<Ref<Sprite>>();
    }
};

/// Base of the actions on a sprite's colour, whole and by channels. What is left out is not touched.
class SpriteColorAction : public RepeatableAction {
public:
    ObjectTarget sceneObject;
    Var<Color> color;
    Var<float> red, green, blue, alpha;

    static void Describe(TypeBuilder<SpriteColorAction>& type) {
        type.Name("Game", "SpriteColorAction");
        type.Base<RepeatableAction>();
        type.Field("sceneObject", &SpriteColorAction::sceneObject);
        type.Field("color", &SpriteColorAction::color);
        type.Field("red", &SpriteColorAction::red);
        type.Field("green", &SpriteColorAction::green);
        type.Field("blue", &SpriteColorAction::blue);
        type.Field("alpha", &SpriteColorAction::alpha);
    }

protected:
    virtual void ActOn(Color& shown) = 0;

    void Act() final {
        if (!sceneObject.Get(*this)) return Log::Info(Machine().machine, &Machine());
        if (auto renderer = ComponentOf<SpriteRenderer>(sceneObject)) ActOn(renderer->color);
    }
    void MoveChannels(Color& shown, float share) const {
        if (red.IsBound()) shown.r = Kit::Lerp(shown.r, red.Get(), share);
        if (green.IsBound()) shown.g = Kit::Lerp(shown.g, green.Get(), share);
        if (blue.IsBound()) shown.b = Kit::Lerp(shown.b, blue.Get(), share);
        if (alpha.IsBound()) shown.a = Kit::Lerp(shown.a, alpha.Get(), share);
    }
};

class GetSpriteColorRGBA : public SpriteColorAction {
public:
    static void Describe(TypeBuilder<GetSpriteColorRGBA>& type) {
        type.Name("Game", "GetSpriteColorRGBA");
        type.Base<SpriteColorAction>();
    }

protected:
    void ActOn(Color& shown) override {
        color.Set(shown);
        red.Set(shown.r);
        green.Set(shown.g);
        blue.Set(shown.b);
        alpha.Set(shown.a);
    }
};

class SetSpriteColorRGBA : public SpriteColorAction {
public:
    static void Describe(TypeBuilder<SetSpriteColorRGBA>& type) {
        type.Name("Game", "SetSpriteColorRGBA");
        type.Base<SpriteColorAction>();
    }

protected:
    void ActOn(Color& shown) override {
        if (color.IsBound()) shown = color.Get();
        MoveChannels(shown, 1);
    }
};

/// Comes nearer in every frame and never finishes. Towards `color` it goes in whole bytes, rounded down, so that
/// a slow blend stops short of a brighter colour.
class LerpSpriteColorRGBA : public SpriteColorAction {
public:
    Var<float> speed;

    static void Describe(TypeBuilder<LerpSpriteColorRGBA>& type) {
        type.Name("Game", "LerpSpriteColorRGBA");
        type.Base<SpriteColorAction>();
        type.Field("speed", &LerpSpriteColorRGBA::speed);
    }

protected:
    void Enter() override {}
    void Frame() override { Act(); }

    void ActOn(Color& shown) override {
        const float share = Kit::Clamp01(speed.Get() * Clock::FrameTime);
        if (color.IsBound()) {
            const Color32 from(shown), to(color.Get());
            auto step = [&](uint8_t a, uint8_t b) { return static_cast<uint8_t>(Kit::Mix<float>(a, b, share)); };
            shown = Color32{step(from.r, to.r), step(from.g, to.g), step(from.b, to.b), step(from.a, to.a)};
        }
        MoveChannels(shown, share);
    }
};

/// From hue, saturation and value, which may pass 1. It needs all three.
class SetColorHSV : public RepeatableAction {
public:
    Var<Color> colorVariable;
    Var<float> h = 0.f, s = 0.f, v = 0.f;

    static void Describe(TypeBuilder<SetColorHSV>& type) {
        type.Name("Game", "SetColorHSV");
        type.Base<RepeatableAction>();
        type.Field("colorVariable", &SetColorHSV::colorVariable);
        type.Field("h", &SetColorHSV::h);
        type.Field("s", &SetColorHSV::s);
        type.Field("v", &SetColorHSV::v);
    }

protected:
    void Act() override {
        if (h.IsBound() && s.IsBound() && v.IsBound()) colorVariable.Set(Kit::FromHsv(h.Get(), s.Get(), v.Get()));
    }
};

/// A colour of a material, or else of the object's renderer. A renderer has one material only, at index 0.
class GetMaterialColor : public InstantAction {
public:
    ObjectTarget sceneObject;
    Var<int> materialIndex;
    Var<Ref<Material>> material;
    Var<std::string> namedColor = std::string("_Color");
    Var<Color> color;
    std::string fail;  // the material has no such colour

    static void Describe(TypeBuilder<GetMaterialColor>& type) {
        type.Name("Game", "GetMaterialColor");
        type.Base<InstantAction>();
        type.Field("sceneObject", &GetMaterialColor::sceneObject);
        type.Field("materialIndex", &GetMaterialColor::materialIndex);
        type.Field("material", &GetMaterialColor::material);
        type.Field("namedColor", &GetMaterialColor::namedColor);
        type.Field("color", &GetMaterialColor::color);
        type.Field("fail", &GetMaterialColor::fail);
    }

protected:
    void Act() override {
        Ref<Material> source = material.Get();
        if (!source) {
            if (!sceneObject.Get(*this)) return;
            Ref<Renderer> renderer = ComponentOf<Renderer>(sceneObject);
            if (!renderer) return Fail("Missing Renderer!");
            if (materialIndex.Get() == 0) source = renderer->sharedMaterial;
            if (!source) return Fail("Missing Material!");
        }
        const int property = Material::Property(namedColor.Get().empty() ? "_Color" : namedColor.Get());
        if (source->Has(property)) color.Set(source->GetColor(property));
        else SendEvent(fail);
    }
};

class SetSortingRendererLayer : public InstantAction {
public:
    ObjectTarget sceneObject;
    Var<Ref<Object>> sceneObjectRenderer;  // counts first
    Var<std::string> layerString;          // empty: the layer stays
    Var<int> layerOrder;

    static void Describe(TypeBuilder<SetSortingRendererLayer>& type) {
        type.Name("Game", "SetSortingRendererLayer");
        type.Base<InstantAction>();
        type.Field("sceneObject", &SetSortingRendererLayer::sceneObject);
        type.Field("sceneObjectRenderer", &SetSortingRendererLayer::sceneObjectRenderer);
        type.Field("layerString", &SetSortingRendererLayer::layerString);
        type.Field("layerOrder", &SetSortingRendererLayer::layerOrder);
    }

protected:
    void Act() override {
        Ref<Renderer> renderer = As<Renderer>(sceneObjectRenderer.Get());
        if (!renderer) renderer = ComponentOf<Renderer>(sceneObject);
        if (!renderer) return Warn(sceneObject.Get(*this) ? "Missing Renderer" : "Missing SceneObject");
        if (!layerString.Get().empty()) renderer->sortingLayer = SortingLayers::Number(layerString.Get());
        renderer->sortingOrder = layerOrder.Get();
    }
};

}

template struct Registered<ChangeSprite>;
template struct Registered<ChangeSpriteWithVariables>;
template struct Registered<SpriteColorAction>;
template struct Registered<GetSpriteColorRGBA>;
template struct Registered<SetSpriteColorRGBA>;
template struct Registered<LerpSpriteColorRGBA>;
template struct Registered<SetColorHSV>;
template struct Registered<GetMaterialColor>;
template struct Registered<SetSortingRendererLayer>;
