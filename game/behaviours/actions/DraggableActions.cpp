#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "game/behaviours/actions/RepeatableAction.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/kit/Holders.h"

// Machine actions on draggables and sockets.
namespace {

/// Which objects a refusal is meant for.
struct IgnoreOptions {
    struct IgnoreOption {
        Var<int> ID;
        Var<std::string> tag;

        bool ShouldIgnore(const SceneObject& object) const {
            Ref<ZDIdentifier> identifier = object.Get<ZDIdentifier>();
            if (ID.IsBound() && identifier && identifier->ID == ID.Get()) return true;
            return !tag.Get().empty() && object.tag == tag.Get();
        }

        static void Describe(TypeBuilder<IgnoreOption>& type) {
            type.Name("Game", "IgnoreOptions+IgnoreOption");
            type.Field("ID", &IgnoreOption::ID);
            type.Field("tag", &IgnoreOption::tag);
        }
    };

    std::vector<IgnoreOption> ignoreOptions;
    Var<bool> ignoreAll;

    bool ShouldIgnore(const SceneObject& object) const {
        auto refuses = [&](const IgnoreOption& option) { return option.ShouldIgnore(object); };
        return ignoreAll.Get() || std::ranges::any_of(ignoreOptions, refuses);
    }

    static void Describe(TypeBuilder<IgnoreOptions>& type) {
        type.Name("Game", "IgnoreOptions");
        type.Field("ignoreOptions", &IgnoreOptions::ignoreOptions);
        type.Field("ignoreAll", &IgnoreOptions::ignoreAll);
    }
};

/// While its state lasts, the draggable passes some sockets by. `onIgnoredObject` comes whenever one is judged,
/// whatever the answer, and before `socket` names it.
class DraggableIgnoreSocket : public StateAction {
public:
    Var<Ref<Object>> draggable, socket;
    std::string onIgnoredObject;
    IgnoreOptions ignore;

    static void Describe(TypeBuilder<DraggableIgnoreSocket>& type) {
        type.Name("Game", "DraggableIgnoreSocket");
        type.Base<StateAction>();
        type.Field("draggable", &DraggableIgnoreSocket::draggable);
        type.Field("socket", &DraggableIgnoreSocket::socket);
        type.Field("onIgnoredObject", &DraggableIgnoreSocket::onIgnoredObject);
        type.Field("ignore", &DraggableIgnoreSocket::ignore);
    }

protected:
    void Enter() override {
        ruled = As<ZDDraggableObject>(draggable.Get());
        if (ruled) ruled->socketIgnoreInterogations.Add(this, &DraggableIgnoreSocket::ShouldIgnoreSocket);
    }
    void Exit() override {
        if (ruled) ruled->socketIgnoreInterogations.Remove(this, &DraggableIgnoreSocket::ShouldIgnoreSocket);
    }

private:
    Ref<ZDDraggableObject> ruled;  // the variable may name another one by the time the state is left

    bool ShouldIgnoreSocket(ZDSocket* candidate) {
        SendEvent(onIgnoredObject);
        socket.Set(candidate);
        return candidate && ignore.ShouldIgnore(candidate->Owner());
    }
};

/// The same from the other side: the socket passes some draggables by.
class SocketIgnoreDraggable : public StateAction {
public:
    Var<Ref<Object>> socket, draggable;
    std::string onIgnoredObject;
    IgnoreOptions ignore;

    static void Describe(TypeBuilder<SocketIgnoreDraggable>& type) {
        type.Name("Game", "SocketIgnoreDraggable");
        type.Base<StateAction>();
        type.Field("socket", &SocketIgnoreDraggable::socket);
        type.Field("draggable", &SocketIgnoreDraggable::draggable);
        type.Field("onIgnoredObject", &SocketIgnoreDraggable::onIgnoredObject);
        type.Field("ignore", &SocketIgnoreDraggable::ignore);
    }

protected:
    void Enter() override {
        ruled = As<ZDSocket>(socket.Get());
        if (ruled) ruled->draggableIgnoreInterogations.Add(this, &SocketIgnoreDraggable::ShouldIgnoreSocket);
    }
    void Exit() override {
        if (ruled) ruled->draggableIgnoreInterogations.Remove(this, &SocketIgnoreDraggable::ShouldIgnoreSocket);
    }

private:
    Ref<ZDSocket> ruled;

    bool ShouldIgnoreSocket(ZDDraggableObject* candidate, Vec2) {
        SendEvent(onIgnoredObject);
        draggable.Set(candidate);
        return candidate && ignore.ShouldIgnore(candidate->Owner());
    }
};

/// Whether the socket is of one of these types. Without types it leaves `storeResult` as it is.
class CompareSocketTags : public RepeatableAction {
public:
    std::vector<SensitiveType> tags;
    Var<Ref<Object>> socket;
    std::string tagFound;
    Var<bool> storeResult;

    static void Describe(TypeBuilder<CompareSocketTags>& type) {
        type.Name("Game", "CompareSocketTags");
        type.Base<RepeatableAction>();
        type.Field("tags", &CompareSocketTags::tags);
        type.Field("socket", &CompareSocketTags::socket);
        type.Field("tagFound", &CompareSocketTags::tagFound);
        type.Field("storeResult", &CompareSocketTags::storeResult);
    }

protected:
    void Act() override {
        if (tags.empty()) return;
        bool isFound = Kit::IsOfType(As<ZDSocket>(socket.Get()), tags);
        storeResult.Set(isFound);
        if (isFound) SendEvent(tagFound);
    }
};

/// Takes a draggable out of play, never the machine's own unless that is named. Without one it does not finish.
class DestroyDraggable : public StateAction {
public:
    ObjectTarget sceneObject;
    Var<Ref<Object>> draggableObject;  // counts first

    static void Describe(TypeBuilder<DestroyDraggable>& type) {
        type.Name("Game", "DestroyDraggable");
        type.Base<StateAction>();
        type.Field("sceneObject", &DestroyDraggable::sceneObject);
        type.Field("draggableObject", &DestroyDraggable::draggableObject);
    }

protected:
    void Enter() override {
        Ref<ZDDraggableObject> draggable = As<ZDDraggableObject>(draggableObject.Get());
        Ref<SceneObject> object = sceneObject.Explicit();
        if (!draggable && object) draggable = object->Get<ZDDraggableObject>();
        if (!draggable) return;
        Finish();
        draggable->DestroyMe();
    }
};

class GetDraggablePhysics : public RepeatableAction {
public:
    Var<Ref<Object>> draggable, physics;

    static void Describe(TypeBuilder<GetDraggablePhysics>& type) {
        type.Name("Game", "GetDraggablePhysics");
        type.Base<RepeatableAction>();
        type.Field("draggable", &GetDraggablePhysics::draggable);
        type.Field("physics", &GetDraggablePhysics::physics);
    }

protected:
    void Act() override {
        if (Ref<ZDDraggableObject> thing = As<ZDDraggableObject>(draggable.Get())) physics.Set(thing->Physics());
    }
};

class GetZandrelCameraManager : public RepeatableAction {
public:
    Var<Ref<Object>> storeResult;

    static void Describe(TypeBuilder<GetZandrelCameraManager>& type) {
        type.Name("Game", "GetZandrelCameraManager");
        type.Base<RepeatableAction>();
        type.Field("storeResult", &GetZandrelCameraManager::storeResult);
    }

protected:
    void Act() override { storeResult.Set(ZDCameraManager::Instance()); }
};

/// Tells in each frame of a hold how far the finger is from the draggable. It finishes at once, and listens on.
class DraggableDistanceFromPointer : public InstantAction {
public:
    Var<Ref<Object>> draggable;
    Var<float> distance;
    std::string bigger, smaller, equal;

    static void Describe(TypeBuilder<DraggableDistanceFromPointer>& type) {
        type.Name("Game", "DraggableDistanceFromPointer");
        type.Base<InstantAction>();
        type.Field("draggable", &DraggableDistanceFromPointer::draggable);
        type.Field("distance", &DraggableDistanceFromPointer::distance);
        type.Field("bigger", &DraggableDistanceFromPointer::bigger);
        type.Field("smaller", &DraggableDistanceFromPointer::smaller);
        type.Field("equal", &DraggableDistanceFromPointer::equal);
    }

protected:
    void Act() override {
        heard = As<ZDDraggableObject>(draggable.Get());
        if (heard) heard->OnPointerHold.Add(this, &DraggableDistanceFromPointer::HandleHold);
    }
    void Exit() override {
        if (heard) heard->OnPointerHold.Remove(this, &DraggableDistanceFromPointer::HandleHold);
    }

private:
    Ref<ZDDraggableObject> heard;

    void HandleHold(Object*, Vec2 finger) {
        if (!heard) return;
        float length = (heard->WorldPosition() - finger).Length();
        SendEvent(length > distance.Get() ? bigger : length < distance.Get() ? smaller : equal);
    }
};

}

template struct Registered<IgnoreOptions::IgnoreOption>;
template struct Registered<IgnoreOptions>;
template struct Registered<DraggableIgnoreSocket>;
template struct Registered<SocketIgnoreDraggable>;
template struct Registered<CompareSocketTags>;
template struct Registered<DestroyDraggable>;
template struct Registered<GetDraggablePhysics>;
template struct Registered<GetZandrelCameraManager>;
template struct Registered<DraggableDistanceFromPointer>;
