#include "game/saving/folder/RoomComparison.h"
#include <algorithm>
#include <deque>
#include <ranges>
#include <unordered_map>
#include "engine/core/Type.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/scene/LifeCycle.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSensitiveTargetBase.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/spawners/ZDSpawnerBase.h"
#include "game/saving/folder/RoomTwins.h"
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
    Rooms saved{};  // several where more of its kind were made in play
};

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

/// How many things the place of that one takes; -1: as many as there are.
int SpaceAt(const SceneObject& thing) {
    const SceneObject* place = ParentOf(thing);
    if (!place || place->Get<ZDSensitiveTargetBase>()) return place ? 1 : -1;
    const Ref<ZDSocket> socket = place->Get<ZDSocket>();
    return !socket ? -1 : socket->DiscardLastItem ? 1 : socket->maxAcceptedItems;
}

class Comparison : IReferenceWriter, IReferenceReader {
public:
    RoomComparison::Changes changes;

    Comparison(SerializationDatas& datas, Rooms& saved, const Rooms& built, const Rooms& today, const RoomTwins& twins)
        : datas(datas), saved(saved), twins(twins) {
        for (const Ref<SceneObject>& room : today) Sort(*room, &Part::today);
        for (const Ref<SceneObject>& room : built) Sort(*room, &Part::built);
        std::erase_if(saved, [&](const Ref<SceneObject>& room) {
            if (PartFor(*room, nullptr).built) return Sort(*room, nullptr), false;
            DestroyNow(room);  // its file is older than the rooms of then, among which it was not
            return true;
        });
    }

    void Renew() {
        for (Part& part : parts) {
            if (!part.today || part.built) continue;
            if (!part.saved.empty()) part.today = nullptr;  // the child has it from elsewhere
            else if (!RoomTwins::IsThing(*part.today)) Bring(part);
        }
        for (const Part& part : parts)
            if (part.built && part.today) Move(part);
        for (const Part& part : parts)
            if (part.built && !part.today)
                for (SceneObject* each : part.saved)
                    if (each) TakeAway(*each);
        std::erase_if(saved, [](const Ref<SceneObject>& room) { return !room; });
        for (Part& part : parts) std::erase_if(part.saved, [](const Ref<SceneObject>& each) { return !each; });

        for (Part& part : parts)
            if (part.today && !part.built && part.saved.empty()) Bring(part);
        // All must be there before one is filled, because they refer to each other.
        ForEachOfToday(&Comparison::Complete);
        ForEachOfToday(&Comparison::Fill);
        ForEachOfToday(&Comparison::Reduce);
        for (const Ref<SceneObject>& thing : newcomers)
            if (IsPlaceTaken(*thing)) LetFall(*thing, RoomOf(*thing));
    }

private:
    SerializationDatas& datas;
    Rooms& saved;
    const RoomTwins& twins;
    std::deque<Part> parts;                       // as they stand today, parents first; then what is gone
    std::unordered_map<int32_t, Part*> numbered;  // things and rooms, wherever they are
    std::unordered_map<int32_t, Part*> partOf;    // by the id of the object
    Rooms newcomers;                              // things in their new places
    SerializerOutput output{4096};
    SerializerInput input{4096};
    Component* reader = nullptr;

    void ForEachOfToday(void (Comparison::*change)(const Part&, SceneObject&)) {
        for (const Part& part : parts)
            if (part.today)
                for (SceneObject* each : part.saved) (this->*change)(part, *each);
    }

    // ---- which is which

    Part& PartFor(const SceneObject& object, SceneObject* Part::*form) {
        const SceneObject* holder = ParentOf(object);
        const int32_t number = RoomTwins::IsThing(object) || !holder ? ZDIdentifier::Of(object) : 0;
        Part* part = number ? numbered[number] : nullptr;
        const SceneObject* twin = form == &Part::built ? twins.Of(object) : nullptr;
        if (!form && !number && holder) {
            const Part& above = *PartOf(holder);
            const SceneObject* first = above.built ? above.built : above.today;
            twin = first ? RoomTwins::NamesakeIn(*first, object) : nullptr;
        }
        if (Part* known = PartOf(twin)) part = known;
        else if (!part) part = &parts.emplace_back();
        if (number) numbered[number] = part;
        return *part;
    }

    void Sort(SceneObject& object, SceneObject* Part::*form) {
        if (const auto thing = object.Get<ZDDraggableObject>())
            thing->FindStartSocket();  // what lay in a shut cupboard has not been awake
        Part& part = PartFor(object, form);
        partOf[object.Id()] = &part;
        if (!form) part.saved.emplace_back(&object);
        else if (part.*form) return;  // of what was built several times, the first one counts
        else part.*form = &object;
        for (Transform* child : object.Place().Children()) Sort(child->Owner(), form);
    }

    Part* PartOf(const Object* target) const {
        const auto* component = dynamic_cast<const Component*>(target);
        const Object* object = component ? &component->Owner() : target;
        const auto found = object ? partOf.find(object->Id()) : partOf.end();
        return found == partOf.end() ? nullptr : found->second;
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
        const SceneObject* holder = ParentOf(*part.today);
        Rooms places = holder ? PartOf(holder)->saved : Rooms{nullptr};
        for (SceneObject* place : places) {
            SceneObject& copy = LifeCycle::CopyBare(*part.today, place);
            partOf[copy.Id()] = &part;
            part.saved.emplace_back(&copy);
            if (!place) saved.emplace_back(&copy);
            else if (RoomTwins::IsDrawn(*part.today)) changes.fuller.emplace_back(&RoomOf(copy));
            if (RoomTwins::IsThing(*part.today)) newcomers.emplace_back(&copy);
        }
    }

    void Complete(const Part& part, SceneObject& saved) {
        for (const Component* today : part.today->Components())
            if (!TwinOf(*today, part.built) && !TwinOf(*today, &saved)) LifeCycle::AddAsleep(saved, TypeOf(*today));
    }

    void Fill(const Part& part, SceneObject& saved) {
        const SceneObject &today = *part.today, *built = part.built;
        if (built && saved.name == built->name) saved.name = today.name;
        if (built && saved.tag == built->tag) saved.tag = today.tag;
        if (built && saved.Layer() == built->Layer()) saved.SetLayer(today.Layer());
        const bool isWhereTodaysIs = !RoomTwins::IsThing(saved) || IsWhereItWas(saved, today);
        if (built && isWhereTodaysIs && saved.IsActive() == built->IsActive())
            saved.SetActive(today.IsActive());  // else it would be hidden because another one waits in a store
        for (const Component* component : today.Components()) {
            const Component* old = TwinOf(*component, built);
            Component* own = TwinOf(*component, &saved);
            if (own && !(old && AreEqual(*old, *component))) Renew(*own, old, *component);
        }
    }

    /// What its class no longer has.
    void Reduce(const Part& part, SceneObject& saved) {
        if (part.built)
            for (const Component* built : part.built->Components() | std::views::reverse)
                if (!TwinOf(*built, part.today)) DestroyNow(TwinOf(*built, &saved));
    }

    void Move(const Part& part) {
        const Transform &built = part.built->Place(), &today = part.today->Place();
        const Part *home = PartOf(ParentOf(*part.today)), *holder = PartOf(ParentOf(*part.built));
        const bool hasMoved = holder != home || !IsNear(built.Position(), today.Position());
        for (SceneObject* each : part.saved) {
            Transform& place = each->Place();
            if (IsNear(place.Angles(), built.Angles())) place.SetAngles(today.Angles());
            if (IsNear(place.Scale(), built.Scale())) place.SetScale(today.Scale());
            if (!home || !hasMoved) continue;
            Vec3 way;  // that play has moved it, such as the bucket of a well
            if (!IsWhereItWas(*each, *part.built)) {
                if (RoomTwins::IsThing(*each) || holder == home || PartOf(ParentOf(*each)) != holder) continue;
                way = place.Position() - built.Position();
            }
            SceneObject* parent = NearestTo(place, home->saved);
            if (!parent) continue;
            place.SetParent(&parent->Place(), Keep::Local);
            place.SetPosition(today.Position() + way);
            if (RoomTwins::IsDrawn(*each)) changes.fuller.emplace_back(&RoomOf(*each));
            if (RoomTwins::IsThing(*each)) newcomers.emplace_back(each);
        }
    }

    /// A thing that no finger has lifted may have come to rest on a board since it was built. What waits in a store
    /// lies where it was used up.
    bool IsWhereItWas(const SceneObject& saved, const SceneObject& built) {
        const SceneObject* holder = ParentOf(saved);
        if (PartOf(holder) == PartOf(ParentOf(built)) &&
            ((holder && RoomTwins::IsStore(*holder)) || IsNear(saved.Place().Position(), built.Place().Position())))
            return true;
        const auto thing = saved.Get<ZDDraggableObject>(), then = built.Get<ZDDraggableObject>();
        return thing && then && thing->pointerDownPosition == then->pointerDownPosition && SpaceAt(saved) < 0 &&
               PartOf(&RoomOf(saved)) == PartOf(&RoomOf(built)) &&
               IsNear(saved.Place().WorldPosition(), built.Place().WorldPosition(), ComesToRest);
    }

    /// Once awake, a socket would push out what the child has put there.
    static bool IsPlaceTaken(const SceneObject& thing) {
        const int space = SpaceAt(thing);
        const auto isThing = [](const Transform* each) { return RoomTwins::IsThing(each->Owner()); };
        return space >= 0 && std::ranges::count_if(thing.Place().Parent()->Children(), isThing) > space;
    }

    /// What is gone. Whatever belongs to something gone goes or stays with that.
    void TakeAway(SceneObject& object) {
        SceneObject* holder = ParentOf(object);
        const Part* part = PartOf(holder);
        if (holder && !(part && part->today)) return;
        if (RoomTwins::IsThing(object) && (!IsForgotten(object) || IsStillWorn(object))) return;
        Empty(object, holder ? RoomOf(object) : FullestRoom());
        DestroyNow(&object);
    }

    /// Somebody has it on, and gets nothing else there today.
    bool IsStillWorn(const SceneObject& thing) const {
        const auto isThing = [](const Transform* each) { return RoomTwins::IsThing(each->Owner()); };
        return thing.Get<ZDDraggableObject>()->IsWithSomebody() &&
               std::ranges::none_of(PartOf(ParentOf(thing))->today->Place().Children(), isThing);
    }

    /// Of today's, which are all there by now.
    SceneObject& FullestRoom() const {
        return **std::ranges::max_element(saved, {}, [&](SceneObject* room) {
            const Part* part = PartOf(room);
            return part && part->today ? room->Place().Children().size() : 0;
        });
    }

    void Empty(SceneObject& holder, SceneObject& room) {
        const bool hasStore = holder.Above<ZDSpawnerBase>();
        for (Transform* child : std::vector(holder.Place().Children())) {
            SceneObject& each = child->Owner();
            const auto thing = each.Get<ZDDraggableObject>();
            if (hasStore && (!each.IsActive() || (thing && thing->pointerDownPosition == Vec2()))) continue;
            if (!thing) Empty(each, room);
            else if (!IsForgotten(each)) LetFall(each, room);
        }
    }

    /// Out of a room that is gone it falls out of the world, and so it comes home, or into the room if it has none.
    void LetFall(SceneObject& thing, SceneObject& room) {
        constexpr float OutOfWorld = -20;
        const bool isRoomGone = &RoomOf(thing) != &room;
        thing.Place().SetParent(&room.Place(), Keep::World);
        if (isRoomGone) {
            thing.Place().SetPosition({0, OutOfWorld, 0});
            if (!PartOf(&thing)->today) thing.Get<ZDDraggableObject>()->startYPos = OutOfWorld;
        }
        thing.Place().SetAngles({});
        thing.Place().SetScale({1, 1, 1});
        changes.falling.emplace_back(&thing);
    }

    /// The child has not changed what is gone, or nobody would see it, because its picture is gone, too.
    bool IsForgotten(const SceneObject& thing) {
        const Part& part = *PartOf(&thing);
        return part.built && !part.today && (IsUntouched(thing) || !RoomTwins::IsDrawn(thing));
    }

    /// How a thing is drawn says nothing: some fade in, and play changes their order.
    bool IsUntouched(const SceneObject& thing) {
        const auto isSame = [&](const Component* own) {
            const Component* built = TwinOf(*own, PartOf(own)->built);
            const Type& type = TypeOf(*own);
            return type.Is(TypeOf<engine::Renderer>()) || type.Is(TypeOf<engine::SortingGroup>()) ||
                   (built && AreEqual(*own, *built));
        };
        const auto all = thing.AllBelow<Transform>(Inactive::Include);
        return std::ranges::all_of(all, [&](const Ref<Transform>& place) {
            const SceneObject& object = place->Owner();
            const Part& part = *PartOf(&object);
            return part.built && !part.today && IsWhereItWas(object, *part.built) &&
                   std::ranges::all_of(object.Components(), isSame);
        });
    }
};
}

RoomComparison::Changes RoomComparison::Renew(SerializationDatas& datas, Rooms& saved, const Rooms& built,
                                              const Rooms& today, const RoomTwins& twins) {
    Comparison comparison(datas, saved, built, today, twins);
    comparison.Renew();
    return comparison.changes;
}
