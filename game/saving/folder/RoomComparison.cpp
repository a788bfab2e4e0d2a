#include "game/saving/folder/RoomComparison.h"
#include <algorithm>
#include <ranges>
#include <string>
#include <unordered_map>
#include "engine/core/Type.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/scene/LifeCycle.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/serialization/field/FieldsSerializer.h"
#include "game/serialization/graph/ObjectSerializer.h"
#include "game/serialization/graph/SerializationDatas.h"

namespace {
using RoomComparison::Rooms;

constexpr float HasBegunToFall = 0.03f;  // so far at the most, in the few frames before built rooms are kept
constexpr float ComesToRest = 0.3f;      // so far a thing falls by itself that was built above a board

/// One object in its three forms.
struct Part {
    SceneObject *built = nullptr, *today = nullptr;
    Rooms saved;  // several where more of its kind were made in play
};

bool IsThing(const SceneObject& object) { return object.Get<ZDDraggableObject>(); }

/// A board for a sill that is painted on the wall is not.
bool IsDrawn(const SceneObject& object) {
    auto pictures = object.AllBelow<SpriteRenderer>();
    return std::ranges::any_of(pictures, [](const Ref<SpriteRenderer>& each) { return each->sprite; });
}

SceneObject* ParentOf(const SceneObject& object) {
    Transform* parent = object.Place().Parent();
    return parent ? &parent->Owner() : nullptr;
}

template <class T> T& RoomOf(T& object) {
    T* parent = ParentOf(object);
    return parent ? RoomOf(*parent) : object;
}

/// The one of that class on another object; of several, the one in the same place.
Component* TwinOf(const Component& component, const SceneObject* object) {
    if (!object) return nullptr;
    const auto isOfItsClass = [&](const Component* each) { return &TypeOf(*each) == &TypeOf(component); };
    const auto& own = component.Owner().Components();
    auto before = std::ranges::count_if(own.begin(), std::ranges::find(own, &component), isOfItsClass);
    for (Component* each : object->Components())
        if (isOfItsClass(each) && before-- == 0) return each;
    return nullptr;
}

/// Where there are several things of a kind, each one's own.
SceneObject* NearestTo(const Transform& place, const Rooms& objects) {
    if (objects.size() > 1)
        for (const Transform* above = &place; above; above = above->Parent())
            for (SceneObject* object : objects)
                if (object->Place().IsPartOf(*above)) return object;
    return objects.empty() ? nullptr : objects.front();
}

bool IsNear(Vec3 a, Vec3 b, float distance = HasBegunToFall) {
    return std::abs(a.x - b.x) <= distance && std::abs(a.y - b.y) <= distance && std::abs(a.z - b.z) <= distance;
}

/// The first one with each number.
std::unordered_map<int32_t, SceneObject*> ThingsIn(const Rooms& rooms) {
    std::unordered_map<int32_t, SceneObject*> things;
    std::vector<Ref<ZDDraggableObject>> below;
    for (const Ref<SceneObject>& room : rooms) {
        room->AllBelow(below, Inactive::Include);
        for (const Ref<ZDDraggableObject>& thing : below)
            if (const int32_t number = thing->IdentifierID()) things.try_emplace(number, &thing->Owner());
    }
    return things;
}

class Comparison : IReferenceWriter, IReferenceReader {
public:
    Rooms fuller;

    Comparison(SerializationDatas& datas, const Rooms& saved, const Rooms& built, const Rooms& today) : datas(datas) {
        FindRenumbered(built, today);
        for (const Ref<SceneObject>& room : today) Sort(*room, "", &Part::today);
        for (const Ref<SceneObject>& room : built) Sort(*room, "", &Part::built);
        for (const Ref<SceneObject>& room : saved) Sort(*room, "", nullptr);
    }

    void Renew() {
        for (Part& part : parts) {
            if (!part.today || part.built) continue;
            if (part.saved.empty()) Bring(part);
            else part.today = nullptr;  // the child has it from elsewhere
        }
        // All must be there before one is filled, because they refer to each other.
        for (const Part& part : parts)
            if (part.today)
                for (SceneObject* saved : part.saved) Complete(part, *saved);
        for (const Part& part : parts)
            if (part.today)
                for (SceneObject* saved : part.saved) Fill(part, *saved);
        for (const Part& part : parts)
            if (part.built && part.today) Move(part);
        for (const Part& part : parts)
            if (part.built)
                for (SceneObject* saved : part.saved)
                    if (saved) TakeAway(part, *saved);
    }

private:
    SerializationDatas& datas;
    std::vector<Part> parts;  // as they stand today, parents first; then what is gone
    std::unordered_map<std::string, size_t> named;
    std::unordered_map<int32_t, size_t> numbered;     // by the number of the object
    std::unordered_map<int32_t, int32_t> renumbered;  // identifiers of then, and of today
    SerializerOutput output{4096};
    SerializerInput input{4096};
    Component* reader = nullptr;

    // ---- which is which

    /// Identifiers follow from the place in the content: a thing that has got another one is still known by its name.
    /// What waits in a store today is one more.
    void FindRenumbered(const Rooms& built, const Rooms& today) {
        const auto then = ThingsIn(built), now = ThingsIn(today);
        std::unordered_multimap<std::string, int32_t> gone;
        for (const auto& [number, thing] : then)
            if (!now.contains(number)) gone.emplace(thing->name, number);
        for (const auto& [number, thing] : now) {
            const bool isStored = ParentOf(*thing) && !ParentOf(*thing)->IsActive();
            if (!then.contains(number) && !isStored && gone.count(thing->name) == 1)
                renumbered[gone.find(thing->name)->second] = number;
        }
    }

    /// Things are known by their identifiers wherever they are, as are rooms; what belongs to them by its name and
    /// place there.
    void Sort(SceneObject& object, std::string name, SceneObject* Part::*form) {
        const Ref<ZDDraggableObject> thing = object.Get<ZDDraggableObject>();
        if (thing) thing->FindStartSocket();  // what lay in a shut cupboard has not been awake
        if (const int32_t number = ZDIdentifier::Of(object); number && (thing || !ParentOf(object))) {
            const auto today = renumbered.find(number);
            name = std::to_string(today == renumbered.end() ? number : today->second);
        }
        const auto [place, isNew] = named.try_emplace(name, parts.size());
        if (isNew) parts.emplace_back();
        numbered[object.Id()] = place->second;
        Part& part = parts[place->second];
        if (!form) part.saved.emplace_back(&object);
        else if (part.*form) return;  // of what was built several times, the first one counts
        else part.*form = &object;
        std::unordered_map<std::string, int> namesakes;
        for (Transform* child : object.Place().Children()) {
            const std::string& own = child->Owner().name;
            Sort(child->Owner(), name + "/" + own + "#" + std::to_string(++namesakes[own]), form);
        }
    }

    Part* PartOf(const Object* target) {
        const auto* component = dynamic_cast<const Component*>(target);
        const Object* object = component ? &component->Owner() : target;
        auto found = object ? numbered.find(object->Id()) : numbered.end();
        return found == numbered.end() ? nullptr : &parts[found->second];
    }

    // ---- values

    /// Names an object by its first form, so that equal values have equal bytes, whatever tree they lie in.
    void Write(Object* target, SerializerOutput& to) override {
        const Part* part = PartOf(target);
        Object* first = part ? FormOf(target, part->today ? part->today : part->built) : nullptr;
        to.WriteInt(first ? first->Id() : target ? target->Id() : 0);
    }
    Object* Read(SerializerInput& from) override {
        Object* target = Object::Find(from.ReadInt());
        const Part* part = PartOf(target);
        return part ? FormOf(target, NearestTo(reader->Place(), part->saved)) : target;
    }
    Object* Owner() const override { return reader; }

    static Object* FormOf(Object* target, SceneObject* object) {
        const auto* component = dynamic_cast<const Component*>(target);
        return component ? static_cast<Object*>(TwinOf(*component, object)) : object;
    }

    const FieldsSerializer* FieldsOf(const Component& component) {
        ObjectSerializer* serializer = datas.GetSerializer(TypeOf(component));
        return serializer ? serializer->Fields() : nullptr;
    }

    /// Of all fields, or of one.
    template <class Fields> Bytes Values(const Fields& fields, const Component& component) {
        MemoryStream stream;
        output.SetStream(&stream);
        fields.Write(&component, output, this);
        output.Flush();
        return std::move(stream.bytes);
    }

    bool AreEqual(const Component& a, const Component& b) {
        const FieldsSerializer* fields = FieldsOf(a);
        return a.IsEnabled() == b.IsEnabled() && (!fields || Values(*fields, a) == Values(*fields, b));
    }

    /// Gives it the values of today's, but for those that differ from the built one.
    void Renew(Component& saved, const Component* built, const Component& today) {
        if (!built || saved.IsEnabled() == built->IsEnabled()) saved.SetEnabled(today.IsEnabled());
        const FieldsSerializer* fields = FieldsOf(today);
        if (!fields) return;
        for (const FieldsSerializer::Member& member : fields->Members()) {
            Bytes value = Values(member, today);
            if (built) {
                const Bytes old = Values(member, *built);
                if (old == value || old != Values(member, saved)) continue;
            }
            reader = &saved;
            MemoryStream stream(std::move(value));
            input.SetStream(&stream);
            member.Read(&saved, input, this);
        }
    }

    // ---- changes

    void Bring(Part& part) {
        const Part* parent = PartOf(ParentOf(*part.today));
        if (!parent) return;
        for (SceneObject* place : parent->saved) {
            SceneObject& copy = LifeCycle::CopyBare(*part.today, place);
            numbered[copy.Id()] = numbered[part.today->Id()];
            part.saved.emplace_back(&copy);
            if (IsDrawn(*part.today)) fuller.emplace_back(&RoomOf(copy));
        }
    }

    void Complete(const Part& part, SceneObject& saved) {
        for (const Component* today : part.today->Components())
            if (!TwinOf(*today, part.built) && !TwinOf(*today, &saved)) LifeCycle::AddAsleep(saved, TypeOf(*today));
    }

    void Fill(const Part& part, SceneObject& saved) {
        const SceneObject &today = *part.today, *built = part.built;
        if (built && saved.tag == built->tag) saved.tag = today.tag;
        if (built && saved.Layer() == built->Layer()) saved.SetLayer(today.Layer());
        if (built && saved.IsActive() == built->IsActive()) saved.SetActive(today.IsActive());
        for (const Component* component : today.Components()) {
            const Component* old = TwinOf(*component, built);
            Component* own = TwinOf(*component, &saved);
            if (own && !(old && AreEqual(*old, *component))) Renew(*own, old, *component);
        }
    }

    void Move(const Part& part) {
        const Transform &built = part.built->Place(), &today = part.today->Place();
        const Part* home = PartOf(ParentOf(*part.today));
        const bool hasMoved = PartOf(ParentOf(*part.built)) != home || !IsNear(built.Position(), today.Position());
        for (SceneObject* saved : part.saved) {
            Transform& place = saved->Place();
            if (IsNear(place.Angles(), built.Angles())) place.SetAngles(today.Angles());
            if (IsNear(place.Scale(), built.Scale())) place.SetScale(today.Scale());
            if (!home || !hasMoved || !IsWhereItWas(*saved, *part.built)) continue;
            SceneObject* parent = NearestTo(place, home->saved);
            if (!parent) continue;
            place.SetParent(&parent->Place(), Keep::Local);
            place.SetPosition(today.Position());
            if (IsDrawn(*saved)) fuller.emplace_back(&RoomOf(*saved));
        }
    }

    bool IsWhereItWas(const SceneObject& saved, const SceneObject& built) {
        const bool isInItsPlace = PartOf(ParentOf(saved)) == PartOf(ParentOf(built)) &&
                                  IsNear(saved.Place().Position(), built.Place().Position());
        return isInItsPlace || (IsThing(saved) && PartOf(&RoomOf(saved)) == PartOf(&RoomOf(built)) &&
                                IsNear(saved.Place().WorldPosition(), built.Place().WorldPosition(), ComesToRest));
    }

    /// What lies in something gone goes or stays with that.
    void TakeAway(const Part& part, SceneObject& saved) {
        if (part.today) {
            for (const Component* built : part.built->Components() | std::views::reverse)
                if (!TwinOf(*built, part.today)) DestroyNow(TwinOf(*built, &saved));
        } else if (const Part* parent = PartOf(ParentOf(saved)); parent && parent->today && IsUntouched(saved)) {
            DestroyNow(&saved);
        }
    }

    /// Furniture is, unless there is a thing in it. How a thing is drawn says nothing: some fade in, and play changes
    /// their order.
    bool IsUntouched(const SceneObject& saved) {
        const auto isSame = [&](const Component* own) {
            const Component* built = TwinOf(*own, PartOf(own)->built);
            const Type& type = TypeOf(*own);
            return type.Is(TypeOf<engine::Renderer>()) || type.Is(TypeOf<engine::SortingGroup>()) ||
                   (built && AreEqual(*own, *built));
        };
        auto all = saved.AllBelow<Transform>(Inactive::Include);
        return std::ranges::all_of(all, [&](const Ref<Transform>& place) {
            const SceneObject& object = place->Owner();
            if (!object.Above<ZDDraggableObject>()) return true;
            const Part& part = *PartOf(&object);
            return part.built && !part.today && IsWhereItWas(object, *part.built) &&
                   std::ranges::all_of(object.Components(), isSame);
        });
    }
};
}

Rooms RoomComparison::Renew(SerializationDatas& datas, const Rooms& saved, const Rooms& built, const Rooms& today) {
    Comparison comparison(datas, saved, built, today);
    comparison.Renew();
    return comparison.fuller;
}
