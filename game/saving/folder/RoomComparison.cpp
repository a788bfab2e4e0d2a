#include "game/saving/folder/RoomComparison.h"
#include <algorithm>
#include <ranges>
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
using Objects = std::vector<SceneObject*>;

constexpr float Visible = 0.01f;     // what saves hold of a place
constexpr float ComesToRest = 0.3f;  // so far a thing falls by itself that was built above a board
// So far a thing has fallen, and a swing has turned, in the few frames before built rooms are kept.
constexpr float HasBegunToFall = 0.03f, HasBegunToTurn = 1;

/// What lay in a shut cupboard when the rooms were kept has not been awake.
void Collect(SceneObject& object, Objects& all) {
    if (Ref<ZDDraggableObject> thing = object.Get<ZDDraggableObject>()) thing->FindStartSocket();
    all.push_back(&object);
    for (Transform* child : object.Place().Children()) Collect(child->Owner(), all);
}

Objects Collect(const RoomComparison::Rooms& rooms) {
    Objects all;
    for (const Ref<SceneObject>& room : rooms)
        if (room) Collect(*room, all);
    return all;
}

bool IsThing(const SceneObject& object) { return object.Get<ZDDraggableObject>(); }

/// A board for a sill that is painted on the wall is not.
bool IsDrawn(const SceneObject& object) {
    std::vector<Ref<SpriteRenderer>> pictures;
    object.AllBelow(pictures);
    return std::ranges::any_of(pictures, [](const Ref<SpriteRenderer>& each) { return each->sprite; });
}

SceneObject* ParentOf(const SceneObject& object) {
    Transform* parent = object.Place().Parent();
    return parent ? &parent->Owner() : nullptr;
}

/// A place inside a shut cupboard is no store.
bool IsStored(const SceneObject& object) {
    const SceneObject* parent = ParentOf(object);
    return parent && !parent->IsActive();
}

template <class T> T& RoomOf(T& object) {
    T* parent = ParentOf(object);
    return parent ? RoomOf(*parent) : object;
}

/// The one of that name below another parent; of several, that of the same number.
SceneObject* TwinOf(const SceneObject& object, const SceneObject* parent) {
    if (!parent || !object.Place().Parent()) return nullptr;
    const auto isNamesake = [&](const Transform* each) { return each->Owner().name == object.name; };
    const auto& siblings = object.Place().Parent()->Children();
    auto before = std::ranges::count_if(siblings.begin(), std::ranges::find(siblings, &object.Place()), isNamesake);
    for (Transform* child : parent->Place().Children())
        if (isNamesake(child) && before-- == 0) return &child->Owner();
    return nullptr;
}

int PlaceAmongItsClass(const Component& component) {
    int place = 0;
    for (Component* each : component.Owner().Components()) {
        if (each == &component) break;
        place += &TypeOf(*each) == &TypeOf(component);
    }
    return place;
}

Component* ComponentOn(const SceneObject& object, const Type& type, int place) {
    for (Component* each : object.Components())
        if (&TypeOf(*each) == &type && place-- == 0) return each;
    return nullptr;
}

Component* TwinOf(const Component& component, const SceneObject* object) {
    return object ? ComponentOn(*object, TypeOf(component), PlaceAmongItsClass(component)) : nullptr;
}

/// Where there are several things of a kind, each one's own.
SceneObject* NearestTo(const Transform& place, const Objects& objects) {
    if (objects.size() < 2) return objects.empty() ? nullptr : objects.front();
    for (const Transform* above = &place; above; above = above->Parent())
        for (SceneObject* object : objects)
            if (object->Place().IsPartOf(*above)) return object;
    return objects.front();
}

bool IsNear(Vec3 a, Vec3 b, float distance = Visible) {
    return std::abs(a.x - b.x) <= distance && std::abs(a.y - b.y) <= distance && std::abs(a.z - b.z) <= distance;
}

template <class T> void Renew(T& saved, const T& built, const T& today) {
    if (saved == built) saved = today;
}
}

/// Names an object of the three trees by its part, so that equal values have equal bytes, whatever tree they lie in.
class RoomComparison::References : public IReferenceWriter, public IReferenceReader {
public:
    explicit References(RoomComparison& comparison) : comparison(comparison) {}

    Component* reader = nullptr;

    void Write(Object* target, SerializerOutput& output) override {
        auto* component = dynamic_cast<Component*>(target);
        auto* object = component ? &component->Owner() : dynamic_cast<SceneObject*>(target);
        Part* part = comparison.PartOf(object);
        output.WriteInt(part ? static_cast<int32_t>(part - comparison.parts.data()) : Elsewhere);
        output.WriteInt(!part ? target ? target->Id() : 0 : component ? TypeOf(*component).id : 0);
        output.WriteInt(part && component ? PlaceAmongItsClass(*component) : 0);
    }

    Object* Read(SerializerInput& input) override {
        const int32_t part = input.ReadInt(), number = input.ReadInt(), place = input.ReadInt();
        if (part == Elsewhere) return number ? Object::Find(number) : nullptr;
        SceneObject* object = NearestTo(reader->Place(), comparison.parts[static_cast<size_t>(part)].saved);
        return object && number ? ComponentOn(*object, *Type::ById(number), place) : static_cast<Object*>(object);
    }

    Object* Owner() const override { return reader; }

private:
    static constexpr int32_t Elsewhere = -1;
    RoomComparison& comparison;
};

/// Components by their stored values.
class RoomComparison::Values {
public:
    explicit Values(RoomComparison& comparison) : datas(comparison.datas), references(comparison) {}

    bool AreEqual(const Component& a, const Component& b) {
        const FieldsSerializer* fields = FieldsOf(a);
        const auto all = [&](const Component& component) {
            return Write([&](SerializerOutput& output) { fields->Write(&component, output, &references); });
        };
        return a.IsEnabled() == b.IsEnabled() && (!fields || all(a) == all(b));
    }

    bool AreEqual(const SceneObject& a, const SceneObject& b) {
        return a.Components().size() == b.Components().size() &&
               std::ranges::all_of(a.Components(), [&](const Component* component) {
                   const Component* twin = TwinOf(*component, &b);
                   return twin && AreEqual(*component, *twin);
               });
    }

    /// Gives it the values of today's, but for those that differ from the built one.
    void Renew(Component& saved, const Component* built, const Component& today) {
        if (!built || saved.IsEnabled() == built->IsEnabled()) saved.SetEnabled(today.IsEnabled());
        const FieldsSerializer* fields = FieldsOf(today);
        if (!fields) return;
        for (const FieldsSerializer::Member& member : fields->Members()) {
            Bytes value = Read(member, today);
            if (built) {
                const Bytes old = Read(member, *built);
                if (old == value || old != Read(member, saved)) continue;
            }
            references.reader = &saved;
            MemoryStream stream(std::move(value));
            input.SetStream(&stream);
            member.Read(&saved, input, &references);
        }
    }

private:
    SerializationDatas& datas;
    References references;
    SerializerOutput output{4096};
    SerializerInput input{4096};

    const FieldsSerializer* FieldsOf(const Component& component) {
        ObjectSerializer* serializer = datas.GetSerializer(TypeOf(component));
        return serializer ? serializer->Fields() : nullptr;
    }

    template <class F> Bytes Write(F write) {
        MemoryStream stream;
        output.SetStream(&stream);
        write(output);
        output.Flush();
        return std::move(stream.bytes);
    }

    Bytes Read(const FieldsSerializer::Member& member, const Component& component) {
        return Write([&](SerializerOutput& output) { member.Write(&component, output, &references); });
    }
};

RoomComparison::RoomComparison(SerializationDatas& datas, const Rooms& saved, const Rooms& built, const Rooms& today)
    : datas(datas) {
    PairWithToday(built, today);
    PairWithSaved(saved);
}

void RoomComparison::Renew() {
    for (Part& part : parts)
        if (part.today && !part.built) BringNew(part);
    for (const Part& part : parts)
        if (part.today) PairComponents(part);
    Values values(*this);
    for (const Pair& pair : components)
        if (!pair.built || !values.AreEqual(*pair.built, *pair.today))
            values.Renew(*pair.saved, pair.built, *pair.today);
    for (const Part& part : parts)
        if (part.today && part.built) Move(part);
    for (const Part& part : parts | std::views::reverse)  // what lies in it first
        TakeAway(part, values);
}

RoomComparison::Part* RoomComparison::PartOf(const SceneObject* object) {
    auto found = object ? partOf.find(object->Id()) : partOf.end();
    return found == partOf.end() ? nullptr : &parts[found->second];
}

void RoomComparison::Add(Part part) {
    for (SceneObject* object : {part.built, part.today})
        if (object) partOf[object->Id()] = parts.size();
    parts.push_back(std::move(part));
}

void RoomComparison::PairWithToday(const Rooms& built, const Rooms& today) {
    const Objects allBuilt = Collect(built), allToday = Collect(today);
    std::unordered_map<int32_t, SceneObject*> builtNumbers, todaysNumbers;
    for (SceneObject* object : allBuilt) builtNumbers.try_emplace(ZDIdentifier::Of(*object), object);
    for (SceneObject* object : allToday) todaysNumbers.try_emplace(ZDIdentifier::Of(*object), object);
    builtNumbers.erase(0), todaysNumbers.erase(0);

    // Identifiers follow from the place in the content: a thing that has got another one is still known by its name.
    // What waits in a store today is one more.
    std::unordered_map<std::string, Objects> renumbered;
    for (SceneObject* object : allBuilt)
        if (int32_t number = ZDIdentifier::Of(*object); number && IsThing(*object) && !todaysNumbers.contains(number))
            renumbered[object->name].push_back(object);

    for (SceneObject* object : allToday) {
        const int32_t number = ZDIdentifier::Of(*object);
        SceneObject* old = nullptr;
        if (auto found = builtNumbers.find(number); found != builtNumbers.end()) old = found->second;
        if (!old || PartOf(old)) {  // copies of one kind share theirs
            Part* parent = PartOf(ParentOf(*object));
            old = TwinOf(*object, parent ? parent->built : nullptr);
            if (old && ZDIdentifier::Of(*old) != number && todaysNumbers.contains(ZDIdentifier::Of(*old)))
                old = nullptr;
        }
        if (auto found = renumbered.find(object->name); !old && found != renumbered.end() && !IsStored(*object))
            if (found->second.size() == 1) old = found->second.front();
        Add({PartOf(old) ? nullptr : old, object});
    }
    for (SceneObject* object : allBuilt)
        if (!PartOf(object)) Add({object, nullptr});
}

void RoomComparison::PairWithSaved(const Rooms& saved) {
    std::unordered_map<int32_t, SceneObject*> numbers;
    for (const Part& part : parts)
        for (SceneObject* object : {part.built, part.today})
            if (object) numbers.try_emplace(ZDIdentifier::Of(*object), object);
    numbers.erase(0);

    for (SceneObject* object : Collect(saved)) {
        SceneObject* twin = nullptr;
        if (const int32_t number = ZDIdentifier::Of(*object)) {
            if (auto found = numbers.find(number); found != numbers.end()) twin = found->second;
        } else if (Part* parent = PartOf(ParentOf(*object))) {
            twin = TwinOf(*object, parent->built);
            if (!twin) twin = TwinOf(*object, parent->today);
        }
        Part* part = PartOf(twin);
        if (!part) continue;
        partOf[object->Id()] = static_cast<size_t>(part - parts.data());
        part->saved.push_back(object);
    }
}

void RoomComparison::BringNew(Part& part) {
    Part* parent = PartOf(ParentOf(*part.today));
    if (!parent || !part.saved.empty()) return;
    for (SceneObject* place : parent->saved) {
        SceneObject& copy = LifeCycle::CreateLoose(part.today->name, place);
        copy.tag = part.today->tag;
        copy.isStatic = part.today->isStatic;
        copy.hideFlags = part.today->hideFlags;
        copy.SetLayer(part.today->Layer());
        copy.SetActive(part.today->IsActive());
        copy.Place().SetPosition(part.today->Place().Position());
        copy.Place().SetAngles(part.today->Place().Angles());
        copy.Place().SetScale(part.today->Place().Scale());
        partOf[copy.Id()] = static_cast<size_t>(&part - parts.data());
        part.saved.push_back(&copy);
        if (IsDrawn(*part.today)) NoteFuller(copy);
        if (IsThing(copy)) break;
    }
}

void RoomComparison::NoteFuller(SceneObject& saved) {
    SceneObject& room = RoomOf(saved);
    if (std::ranges::find(fuller, &room, &Ref<SceneObject>::Get) == fuller.end()) fuller.push_back(&room);
}

/// Each gets what it lacks. All must be there before one is filled, because they refer to each other.
void RoomComparison::PairComponents(const Part& part) {
    for (SceneObject* saved : part.saved) {
        if (part.built) {
            ::Renew(saved->tag, part.built->tag, part.today->tag);
            if (saved->Layer() == part.built->Layer()) saved->SetLayer(part.today->Layer());
            if (saved->IsActive() == part.built->IsActive()) saved->SetActive(part.today->IsActive());
        }
        for (const Component* today : part.today->Components()) {
            if (today == &part.today->Place()) continue;
            const Component* built = TwinOf(*today, part.built);
            Component* own = TwinOf(*today, saved);
            if (!own && !built) components.push_back({&LifeCycle::AddAsleep(*saved, TypeOf(*today)), nullptr, today});
            else if (own && built) components.push_back({own, built, today});
        }
    }
}

void RoomComparison::Move(const Part& part) {
    const Transform &built = part.built->Place(), &today = part.today->Place();
    const Part* home = PartOf(ParentOf(*part.today));
    const bool hasMoved =
        PartOf(ParentOf(*part.built)) != home || !IsNear(built.Position(), today.Position(), HasBegunToFall);
    const bool hasTurned = !IsNear(built.Angles(), today.Angles(), HasBegunToTurn);
    for (SceneObject* saved : part.saved) {
        Transform& place = saved->Place();
        if (hasTurned && IsNear(place.Angles(), built.Angles())) place.SetAngles(today.Angles());
        if (IsNear(place.Scale(), built.Scale())) place.SetScale(today.Scale());
        if (!hasMoved || !IsWhereItWas(*saved, *part.built)) continue;
        SceneObject* parent = home ? NearestTo(place, home->saved) : nullptr;
        if (!parent) continue;
        place.SetParent(&parent->Place(), Keep::Local);
        place.SetPosition(today.Position());
        if (IsDrawn(*saved)) NoteFuller(*saved);
    }
}

bool RoomComparison::IsWhereItWas(const SceneObject& saved, const SceneObject& built) {
    const bool isInItsPlace = PartOf(ParentOf(saved)) == PartOf(ParentOf(built)) &&
                              IsNear(saved.Place().Position(), built.Place().Position());
    return isInItsPlace || (IsThing(saved) && PartOf(&RoomOf(saved)) == PartOf(&RoomOf(built)) &&
                            IsNear(saved.Place().WorldPosition(), built.Place().WorldPosition(), ComesToRest));
}

void RoomComparison::TakeAway(const Part& part, Values& values) {
    if (!part.built) return;
    for (SceneObject* saved : part.saved) {
        if (!part.today) {
            if (!BelongsToGoneThing(*saved) && IsUntouched(*saved, values)) DestroyNow(saved);
            continue;
        }
        for (const Component* built : part.built->Components() | std::views::reverse)
            if (!TwinOf(*built, part.today)) DestroyNow(TwinOf(*built, saved));
    }
}

/// Then it goes or stays with that.
bool RoomComparison::BelongsToGoneThing(const SceneObject& saved) {
    const SceneObject* parent = ParentOf(saved);
    if (!parent) return false;
    const Part* part = PartOf(parent);
    return (part && !part->today && IsThing(*parent)) || BelongsToGoneThing(*parent);
}

/// Furniture is, unless there is a thing in it. How a thing is drawn says nothing: some fade in, and play changes their
/// order.
bool RoomComparison::IsUntouched(SceneObject& saved, Values& values) {
    Objects all;
    Collect(saved, all);
    const auto isSame = [&](const Component* own) {
        const Component* built = TwinOf(*own, PartOf(&own->Owner())->built);
        const Type& type = TypeOf(*own);
        return type.Is(TypeOf<engine::Renderer>()) || type.Is(TypeOf<engine::SortingGroup>()) ||
               (built && values.AreEqual(*own, *built));
    };
    return std::ranges::all_of(all, [&](const SceneObject* object) {
        if (!object->Above<ZDDraggableObject>()) return true;
        const Part* part = PartOf(object);
        return part && part->built && !part->today && IsWhereItWas(*object, *part->built) &&
               std::ranges::all_of(object->Components(), isSame);
    });
}

std::vector<SceneObject*> RoomComparison::Missing(const Test& isHere) {
    Values values(*this);
    std::vector<SceneObject*> missing;
    for (const Part& part : parts) {
        const auto isThisHere = [&](const SceneObject* saved) { return isHere(*saved); };
        if (!part.built || !part.today || !IsThing(*part.built) || std::ranges::any_of(part.saved, isThisHere))
            continue;
        Objects built, today;
        Collect(*part.built, built), Collect(*part.today, today);
        const auto isSame = [&](const SceneObject* object) {
            const SceneObject* now = PartOf(object)->today;
            return now && values.AreEqual(*object, *now);
        };
        if (built.size() != today.size() || !std::ranges::all_of(built, isSame)) missing.push_back(part.built);
    }
    return missing;
}
