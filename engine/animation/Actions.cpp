#include <stdexcept>
#include "engine/animation/CallCheck.h"
#include "engine/animation/StateAction.h"
#include "engine/animation/Var.h"
#include "engine/content/ContentCheck.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Send.h"

// What the states of every machine may do. Those that only the game needs are in game/.
namespace engine {

namespace {

/// Finishes after some seconds.
class WaitAction : public StateAction {
public:
    Var<float> seconds = 1.0f;

    static void Describe(TypeBuilder<WaitAction>& type) {
        type.Name("Engine", "Wait");
        type.Base<StateAction>();
        type.Field("seconds", &WaitAction::seconds);
    }

protected:
    void Enter() override { left = Clock::Frames(seconds.Get()); }
    void Frame() override {
        if (--left == 0) Finish();
    }

private:
    int left = 0;
};

class SetVariableAction : public StateAction {
public:
    AnyVar variable, value;

    static void Describe(TypeBuilder<SetVariableAction>& type) {
        type.Name("Engine", "SetVariable");
        type.Base<StateAction>();
        type.Field("variable", &SetVariableAction::variable);
        type.Field("value", &SetVariableAction::value);
    }

protected:
    void Enter() override {
        if (!variable.Set(value.Get())) Warn("a variable does not take this value.");
        Finish();
    }
};

/// Sends one of two events. The other way to branch is to leave one out and to go on when finished.
class CompareAction : public StateAction {
public:
    AnyVar a, b;
    std::string equal, different;

    static void Describe(TypeBuilder<CompareAction>& type) {
        type.Name("Engine", "Compare");
        type.Base<StateAction>();
        type.Field("a", &CompareAction::a);
        type.Field("b", &CompareAction::b);
        type.Field("equal", &CompareAction::equal);
        type.Field("different", &CompareAction::different);
    }

protected:
    void Enter() override {
        Finish();  // first: the event may enter this very state anew
        SendEvent(a.Get() == b.Get() ? equal : different);
    }
};

class SendEventAction : public StateAction {
public:
    Var<std::string> event;

    static void Describe(TypeBuilder<SendEventAction>& type) {
        type.Name("Engine", "SendEvent");
        type.Base<StateAction>();
        type.Field("event", &SendEventAction::event);
    }

protected:
    void Enter() override {
        Finish();
        SendEvent(event.Get());
    }
};

/// Every component of the target that has such a method.
class CallMethodAction : public StateAction {
public:
    ObjectTarget target;
    std::string method;
    AnyVar with;  // left out: the method takes nothing

    static void Describe(TypeBuilder<CallMethodAction>& type) {
        type.Name("Engine", "CallMethod");
        type.Base<StateAction>();
        type.Field("target", &CallMethodAction::target);
        type.Field("method", &CallMethodAction::method);
        type.Field("with", &CallMethodAction::with);
    }

protected:
    void Enter() override {
        Finish();
        const Ref<SceneObject> object = target.Get(*this);
        std::vector<Value> arguments;
        if (with.IsBound()) arguments.push_back(with.Get());
        if (!object) Warn("nobody is there to be called \"" + method + "\".");
        else if (Send(*object, method, arguments) == 0)
            Warn(object->name + " has no method \"" + method + "\" that fits.");
    }
};

class SetFieldAction : public StateAction {
public:
    FieldRef field;
    AnyVar value;

    static void Describe(TypeBuilder<SetFieldAction>& type) {
        type.Name("Engine", "SetField");
        type.Base<StateAction>();
        type.Field("field", &SetFieldAction::field);
        type.Field("value", &SetFieldAction::value);
    }

protected:
    void Enter() override {
        Finish();
        field.Set(*this, value.Get());
    }
};

const bool isSetVariableChecked = ContentCheck::Add<SetVariableAction>([](SetVariableAction& action, ContentCheck&) {
    if (!action.variable.IsVariable()) throw std::invalid_argument("the name of a variable begins with $");
});

const bool isCallMethodChecked = ContentCheck::Add<CallMethodAction>([](CallMethodAction& action, ContentCheck& check) {
    if (SceneObject* object = action.target.Foresee(check.Current().Owner()))
        RequireAnswer(*object, action.method, action.with.IsVariable() ? Value() : action.with.Get());
});

const bool isSetFieldChecked = ContentCheck::Add<SetFieldAction>([](SetFieldAction& action, ContentCheck& check) {
    action.field.Check(check.Current().Owner());
    Value value = action.value.IsVariable() || !action.field.IsBound() ? Value() : action.value.Get();
    auto* name = std::get_if<std::string>(&value.content);
    if (!name) return;
    const Value understood = action.field.Understood(value);
    const Storage& storage = action.field.StoredAs();
    if (storage.kind == Kind::Reference && !name->empty() && !understood.To<Ref<Object>>())
        throw std::invalid_argument("there is no " + std::string(storage.type->Name()) + " \"" + *name + "\"");
});

}

}

template struct Registered<engine::WaitAction>;
template struct Registered<engine::SetVariableAction>;
template struct Registered<engine::CompareAction>;
template struct Registered<engine::SendEventAction>;
template struct Registered<engine::CallMethodAction>;
template struct Registered<engine::SetFieldAction>;
