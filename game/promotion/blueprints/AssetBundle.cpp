#include "game/promotion/blueprints/AssetBundle.h"
#include <algorithm>
#include "engine/animation/AnimatorFile.h"
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentBuilder.h"
#include "engine/core/Type.h"
#include "engine/device/Files.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/render/text/Font.h"
#include "engine/scene/Assets.h"
#include "engine/scene/LifeCycle.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace {
constexpr int64_t MostBundleBytes = 16 << 20;  // unpacked, which a single frame has to do

bool IsOneOf(std::string_view word, std::initializer_list<std::string_view> words) {
    return std::ranges::find(words, word) != words.end();
}

bool IsPromotionType(const Type& type) { return type.fullName.starts_with("CrossPromo."); }

/// Builds one blueprint of a bundle, within the limits that `AssetBundle` states.
class BundleBuilder : public ContentBuilder {
public:
    BundleBuilder(const ContentFile& file, AssetBundle& bundle) : ContentBuilder(file), bundle(bundle) {}

    SceneObject* Build(SceneObject& holder) {
        this->holder = &holder;
        CheckObject(file.Root());
        SceneObject* root = Create(&holder).front();
        Fill();
        return root;
    }

private:
    AssetBundle& bundle;
    SceneObject* holder = nullptr;

    template <class T> static const T& Expect(const JsonValue& value) {
        if (const T* content = value.As<T>()) return *content;
        throw std::runtime_error("a value is of the wrong kind");
    }
    [[noreturn]] static void Refuse(const std::string& what) {
        throw std::runtime_error(what + " is not allowed in a bundle");
    }

    static void CheckObject(const JsonValue& object) {
        for (auto& [key, value] : Expect<JsonValue::Map>(object)) {
            if (key == "children") std::ranges::for_each(Expect<JsonValue::List>(value), CheckObject);
            else if (key == "components") std::ranges::for_each(Expect<JsonValue::List>(value), CheckComponent);
            else if (!IsOneOf(key, {"name", "active", "position", "rotation", "scale"})) Refuse(key);
        }
    }

    static void CheckComponent(const JsonValue& component) {
        const JsonValue* name = component.Find("type");
        if (!name) Refuse("a component without a type");
        const Type& type = TypeNamed(*name, Expect<std::string>(*name));
        const bool isOfInterface =
            IsOneOf(type.fullName, {"Animator", "AspectFitter", "AudioSource", "Button", "Canvas", "ClipArea", "Label",
                                    "LayoutElement", "LayoutGroup", "Opacity", "Picture", "ScrollView",
                                    "TexturePicture", "TouchReceiver", "UIRectangle"}) ||
            IsOneOf(type.Name(), {"SafeArea", "ShrinkWhilePressed", "UserInterfaceTranslator", "ZDInterfaceButton"});
        if (!isOfInterface && !IsPromotionType(type)) Refuse(type.fullName);
        for (auto& [key, value] : Expect<JsonValue::Map>(component)) {
            if (type.Event(key)) Refuse("a call bound to " + key);
            CheckNoRule(value);
        }
    }

    static void CheckNoRule(const JsonValue& value) {
        if (auto* text = value.As<std::string>(); text && text->starts_with('@')) Refuse(*text);
        if (auto* members = value.As<JsonValue::Map>())
            for (auto& member : *members) CheckNoRule(member.second);
    }

    Object* Find(const Type& type, const JsonValue& value) override {
        const std::string& name = Expect<std::string>(value);
        const std::string& root = holder->Place().Children().front()->Owner().name;
        if (!type.Is(TypeOf<Asset>()) && (name == root || name.starts_with(root + "/"))) {
            if (name.find("..") != name.npos) Refuse(name);
            Object* found = ContentBuilder::Find(type, value);
            if (!found->Path().starts_with("/")) Refuse(name);  // all that is its own lies below the nameless holder
            return found;
        }
        if (&type == &TypeOf<Sprite>())
            if (Sprite* sprite = bundle.LoadSprite(name)) return sprite;
        const Type& wanted = &type == &TypeOf<Asset>() ? TypeOf<AnimatorFile>() : type;
        const bool isLent = &wanted == &TypeOf<Sprite>() || &wanted == &TypeOf<AudioClip>() ||
                            &wanted == &TypeOf<Font>() || &wanted == &TypeOf<AnimatorFile>() ||
                            (IsPromotionType(wanted) && wanted.Is(TypeOf<Component>()));
        if (!isLent || !Files::IsPlainName(name)) Refuse(name);
        return ContentBuilder::Find(wanted, value);
    }
};
}

std::shared_ptr<ResourceBundle> AssetBundle::Open(const std::string& path) {
    auto file = std::make_shared<ResourceBundle>(path);
    const ResourceBundle::Head& head = file->Contents();
    int64_t size = 0;
    for (auto* entries : {&head.sprites, &head.films, &head.blueprints})
        for (const ResourceBundle::Entry& entry : *entries)
            size += entry.length + int64_t(4) * entry.width * entry.height;
    if (size > MostBundleBytes) throw std::runtime_error(path + " is too large");
    return file;
}

Ref<SceneObject> AssetBundle::LoadBlueprint(const std::string& blueprintName) {
    if (auto known = blueprints.find(blueprintName); known != blueprints.end()) return known->second;
    auto entry = std::ranges::find(file->Contents().blueprints, blueprintName, &ResourceBundle::Entry::name);
    if (entry == file->Contents().blueprints.end()) return nullptr;
    auto content = ContentFile::FromOutside(blueprintName, ToText(file->Read(*entry)));
    SceneObject& holder = LifeCycle::CreateLoose("");  // so that half a blueprint is destroyed too
    owned.emplace_back(&holder);
    SceneObject* blueprint = BundleBuilder(*content, *this).Build(holder);
    return blueprints[blueprintName] = blueprint;
}

Ref<Sprite> AssetBundle::LoadSprite(const std::string& spriteName) {
    if (auto known = sprites.find(spriteName); known != sprites.end()) return known->second;
    auto entry = std::ranges::find(file->Contents().sprites, spriteName, &ResourceBundle::Entry::name);
    if (entry == file->Contents().sprites.end()) return nullptr;
    Texture* texture =
        Texture::Create(spriteName, entry->width, entry->height, PixelFormat::Bytes, false, file->Pixels(*entry));
    owned.emplace_back(texture);
    Rect whole{0, 0, static_cast<float>(entry->width), static_cast<float>(entry->height)};
    Sprite* sprite = Sprite::Create(texture, whole, entry->pivot, entry->pixelsPerUnit);
    owned.emplace_back(sprite);
    return sprites[spriteName] = sprite;
}

void AssetBundle::Unload() {
    for (Object* object : std::exchange(owned, {})) Destroy(object);
    blueprints.clear();
    sprites.clear();
}
