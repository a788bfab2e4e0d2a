#include <algorithm>
#include <cstring>
#include <stdexcept>
#include <unordered_map>
#include "engine/core/BoundCall.h"
#include "engine/core/Date.h"
#include "engine/core/IWriteHooks.h"
#include "engine/core/Type.h"
#include "engine/core/math/Color32.h"
#include "engine/core/math/Quaternion.h"
#include "engine/core/math/Vec4.h"
#include "engine/scene/LifeCycle.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"

namespace engine {

namespace {
/// Copies one tree. References into it point into the copy afterwards.
class Copier {
public:
    SceneObject& Run(const SceneObject& source) {
        SceneObject& copy = Make(source, nullptr);
        for (auto [from, to] : components) Fill(*from, *to);
        return copy;
    }

private:
    std::vector<std::pair<Component*, Component*>> components;
    std::unordered_map<int32_t, Object*> copies;

    SceneObject& Make(const SceneObject& source, SceneObject* parent) {
        SceneObject& copy = LifeCycle::CopyBare(source, parent);
        copies[source.Id()] = &copy;
        copies[source.Place().Id()] = &copy.Place();
        for (Component* component : source.Components())
            if (component != &source.Place()) CopyComponent(*component, LifeCycle::AddAsleep(copy, TypeOf(*component)));
        for (Transform* child : source.Place().Children()) Make(child->Owner(), &copy);
        return copy;
    }

    void CopyComponent(Component& source, Component& copy) {  // its fields follow, when all have their twins
        copy.hideFlags = source.hideFlags;
        copy.SetEnabled(source.IsEnabled());
        copies[source.Id()] = &copy;
        components.emplace_back(&source, &copy);
    }

    void Fill(Component& source, Component& copy) {
        const Type& exact = TypeOf(source);
        if (exact.hooks) exact.hooks(&source)->BeforeWrite();
        CopyFields(exact, &source, &copy);
        for (const Type* type = &exact; type; type = type->base)
            for (const EventInfo& event : type->events) CopyBound(event.Bound(&source), event.Bound(&copy));
        if (exact.hooks) exact.hooks(&copy)->AfterRead();
    }

    void CopyFields(const Type& type, const void* source, void* copy) {
        if (type.base) CopyFields(*type.base, source, copy);
        for (const FieldInfo& field : type.fields)
            field.Read(source, [&](const void* from) {
                field.Write(copy, [&](void* to) { CopyValue(*field.storage, from, to); });
            });
    }

    void CopyValue(const Storage& storage, const void* from, void* to) {
        switch (storage.kind) {
        case Kind::Text: *static_cast<std::string*>(to) = *static_cast<const std::string*>(from); break;
        case Kind::Record: CopyFields(*storage.type, from, to); break;
        case Kind::Reference: {
            std::memcpy(to, from, sizeof(Ref<Object>));
            auto twin = copies.find(static_cast<const RefBase*>(from)->Id());
            if (twin != copies.end()) storage.point(to, twin->second);
            break;
        }
        case Kind::List:
        case Kind::Optional: {
            void* source = const_cast<void*>(from);
            int count = storage.count(from);
            storage.resize(to, count);
            for (int i = 0; i < count; ++i)
                storage.At(source, i, [&](void* element) {
                    storage.At(to, i, [&](void* copy) { CopyValue(*storage.element, element, copy); });
                });
            break;
        }
        default: std::memcpy(to, from, SizeOf(storage.kind));
        }
    }

    static size_t SizeOf(Kind kind) {
        switch (kind) {
        case Kind::Bool:
        case Kind::Int8:
        case Kind::UInt8: return 1;
        case Kind::Int16:
        case Kind::UInt16: return 2;
        case Kind::Int32:
        case Kind::UInt32:
        case Kind::Float: return 4;
        case Kind::Int64:
        case Kind::UInt64:
        case Kind::Double: return 8;
        case Kind::Vec2: return sizeof(Vec2);
        case Kind::Vec3: return sizeof(Vec3);
        case Kind::Vec4: return sizeof(Vec4);
        case Kind::Quaternion: return sizeof(Quaternion);
        case Kind::Color: return sizeof(Color);
        case Kind::Color32: return sizeof(Color32);
        case Kind::Date: return sizeof(Date);
        default: throw std::logic_error("no plain value");
        }
    }

    void CopyBound(const SharedList<BoundCall>& from, SharedList<BoundCall>& to) {
        if (from.IsEmpty()) return;
        to = from;
        for (BoundCall& call : to.Change()) {
            if (auto twin = copies.find(call.on.Id()); twin != copies.end()) call.on = twin->second;
            if (auto* with = std::get_if<Ref<Object>>(&call.with.content))
                if (auto twin = copies.find(with->Id()); twin != copies.end()) *with = twin->second;
        }
    }
};

SceneObject& CopyTo(const SceneObject& source, SceneObject* parent, const Vec3* position, const Vec3* angles) {
    if (parent && !parent->IsAlive()) ThrowNone(TypeOf<SceneObject>());
    SceneObject& copy = Copier().Run(source);
    copy.name += "(Clone)";
    if (parent) LifeCycle::Attach(copy, parent, nullptr);
    if (position) {
        copy.Place().SetWorldPosition(*position);
        copy.Place().SetWorldAngles(*angles);
    }
    SceneObject* root = &copy;
    if (parent) LifeCycle::Follow({&root, 1});
    else LifeCycle::Enter({&root, 1}, Scenes::Active());
    return copy;
}
}

SceneObject& LifeCycle::CopyLoose(const SceneObject& source) { return Copier().Run(source); }

SceneObject& LifeCycle::CopyBare(const SceneObject& source, SceneObject* parent) {
    SceneObject& copy = CreateLoose(source.name, parent);
    copy.tag = source.tag;
    copy.isStatic = source.isStatic;
    copy.hideFlags = source.hideFlags;
    copy.SetLayer(source.Layer());
    copy.SetActive(source.IsActive());
    copy.Place().SetPosition(source.Place().Position());
    copy.Place().SetAngles(source.Place().Angles());
    copy.Place().SetScale(source.Place().Scale());
    return copy;
}

SceneObject& Copy(const SceneObject& source, SceneObject* parent) { return CopyTo(source, parent, nullptr, nullptr); }

SceneObject& Copy(const SceneObject& source, Vec3 position, Vec3 angles, SceneObject* parent) {
    return CopyTo(source, parent, &position, &angles);
}

}
