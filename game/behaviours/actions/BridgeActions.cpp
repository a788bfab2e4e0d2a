#include <algorithm>
#include <utility>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "game/behaviours/actions/FsmVarTransferCaller.h"
#include "game/behaviours/actions/RepeatableAction.h"

// Machine actions that connect a machine to the events and methods of components, and to other machines.
namespace {

/// Turns an event of a component into one of the machine, with its arguments in `results`. It finishes at once,
/// and listens on. The event is sought in the class that `targetObject` is declared with.
class EventListener : public InstantAction {
public:
    Var<Ref<Object>> targetObject;
    std::string eventName;
    std::vector<AnyVar> results;  // one that cannot take its argument keeps its value
    std::string calledEvent;

    static void Describe(TypeBuilder<EventListener>& type) {
        type.Name("Game", "EventListener");
        type.Base<InstantAction>();
        type.Field("targetObject", &EventListener::targetObject);
        type.Field("eventName", &EventListener::eventName);
        type.Field("results", &EventListener::results);
        type.Field("calledEvent", &EventListener::calledEvent);
    }

protected:
    void Wake() override {
        const Type* declared = targetObject.DeclaredType();
        const EventInfo* event = declared ? declared->Event(eventName) : nullptr;
        isKnown = event && event->arguments <= 4;
        if (event && !isKnown) Fail("Event have too manny params");
    }
    void Act() override {
        heard = isKnown && Cast(targetObject.Get(), *targetObject.DeclaredType()) ? targetObject.Get() : nullptr;
        if (heard) Listen(*heard, eventName, this, &EventListener::Hear);
    }
    void Exit() override {
        if (heard) StopListening(*heard, eventName, this, &EventListener::Hear);
    }

private:
    bool isKnown = false;
    Ref<Object> heard;  // the variable may name another one by the time the state is left

    void Hear(std::span<const Value> arguments) {
        for (size_t i = 0; i < std::min(arguments.size(), results.size()); ++i)
            if (!IsEmpty(arguments[i])) results[i].Set(arguments[i]);
        SendEvent(calledEvent);
    }
};

/// `Get` sends `eventName` to all machines that have a `Set`. The first `Set` that runs afterwards, however late,
/// fills the asker's variables with its own, place by place, where both are of one kind.
class FsmVarTransfer : public InstantAction {
public:
    enum class TransferType { Get, Set };

    TransferType transferType = TransferType::Get;
    std::string eventName;
    std::vector<AnyVar> vars;

    static void Describe(TypeBuilder<FsmVarTransfer>& type) {
        type.Name("Game", "FsmVarTransfer");
        type.Base<InstantAction>();
        type.Field("transferType", &FsmVarTransfer::transferType);
        type.Field("eventName", &FsmVarTransfer::eventName);
        type.Field("vars", &FsmVarTransfer::vars);
    }

protected:
    void Wake() override {
        if (transferType == TransferType::Set && !Owner().Get<FsmVarTransferCaller>())
            Owner().Add<FsmVarTransferCaller>();
    }
    void Act() override {
        if (transferType == TransferType::Get) {
            requestVar = this;
            FsmVarTransferCaller::CallAll(eventName);
        } else if (Ref<FsmVarTransfer> asker = std::exchange(requestVar, nullptr)) {
            for (size_t i = 0; i < std::min(vars.size(), asker->vars.size()); ++i) asker->vars[i].CopyFrom(vars[i]);
        }
    }

private:
    static inline Ref<FsmVarTransfer> requestVar;  // who asked last and has no answer yet
};

void Describe(TypeBuilder<FsmVarTransfer::TransferType>& type) {
    type.Name("Game", "FsmVarTransfer+TransferType");
    type.Choice("Get", FsmVarTransfer::TransferType::Get);
    type.Choice("Set", FsmVarTransfer::TransferType::Set);
}

/// Calls a method of one object with any number of arguments. After a call that does not fit it finishes.
class CallMethod2 : public RepeatableAction {
public:
    Var<Ref<Object>> theClass;
    Var<std::string> methodName;
    std::vector<AnyVar> parameters;
    AnyVar storeResult;
    bool manualUI = false;  // stored only

    static void Describe(TypeBuilder<CallMethod2>& type) {
        type.Name("Game", "CallMethod2");
        type.Base<RepeatableAction>();
        type.Field("theClass", &CallMethod2::theClass);
        type.Field("methodName", &CallMethod2::methodName);
        type.Field("parameters", &CallMethod2::parameters);
        type.Field("storeResult", &CallMethod2::storeResult);
        type.Field("manualUI", &CallMethod2::manualUI);
    }

protected:
    void Act() override {
        Ref<Object> object = theClass.Get();
        if (!object) return Finish();
        std::vector<Value> arguments;
        for (const AnyVar& parameter : parameters) arguments.push_back(parameter.Get());
        Value result;
        if (!TryCall(*object, methodName.Get(), arguments, result))
            GiveUp(object->Text() + " has no method \"" + methodName.Get() + "\" that fits.");
        else if (storeResult.IsBound() && (result.IsNothing() || !storeResult.Set(result)))
            GiveUp("the result of \"" + methodName.Get() + "\" does not fit its variable.");
    }

private:
    void GiveUp(const std::string& mistake) {
        Fail(Owner().name + ": " + mistake);
        Finish();
    }
};

/// Sends an event for each click on a button, for as long as its state lasts. It never finishes.
class UiButtonOnClickEvent : public StateAction {
public:
    ObjectTarget sceneObject;
    std::string sendEvent;

    static void Describe(TypeBuilder<UiButtonOnClickEvent>& type) {
        type.Name("Game", "UiButtonOnClickEvent");
        type.Base<StateAction>();
        type.Field("sceneObject", &UiButtonOnClickEvent::sceneObject);
        type.Field("sendEvent", &UiButtonOnClickEvent::sendEvent);
    }

protected:
    void Enter() override {
        Ref<SceneObject> object = sceneObject.Get(*this);
        button = object ? object->Get<Button>() : nullptr;
        if (button) button->OnClick.Add(this, &UiButtonOnClickEvent::HandleClick);
        else Fail(object ? "Missing Button on " + object->name : "Missing SceneObject");
    }
    void Exit() override {
        if (button) button->OnClick.Remove(this, &UiButtonOnClickEvent::HandleClick);
    }

private:
    Ref<Button> button;

    void HandleClick() { SendEvent(sendEvent); }
};

/// Despite its name it waits for the whole click, too.
class UiButtonOnPointerDownEvent : public UiButtonOnClickEvent {
public:
    static void Describe(TypeBuilder<UiButtonOnPointerDownEvent>& type) {
        type.Name("Game", "UiButtonOnPointerDownEvent");
        type.Base<UiButtonOnClickEvent>();
    }
};

}

template struct Registered<EventListener>;
template struct Registered<FsmVarTransfer>;
template struct Registered<FsmVarTransfer::TransferType>;
template struct Registered<CallMethod2>;
template struct Registered<UiButtonOnClickEvent>;
template struct Registered<UiButtonOnPointerDownEvent>;
