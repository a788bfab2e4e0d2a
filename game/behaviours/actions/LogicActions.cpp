#include <algorithm>
#include <stdexcept>
#include "engine/animation/StateMachine.h"
#include "engine/content/ContentCheck.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "game/behaviours/actions/RepeatableAction.h"

// Machine actions that calculate with variables and with the fields of objects.
namespace {

/// The remainder, with the sign of the dividend.
class IntModulo : public RepeatableAction {
public:
    Var<int> dividend, diviser;
    Var<float> result;
    Var<int> resultAsInt;

    static void Describe(TypeBuilder<IntModulo>& type) {
        type.Name("Game", "IntModulo");
        type.Base<RepeatableAction>();
        type.Field("dividend", &IntModulo::dividend);
        type.Field("diviser", &IntModulo::diviser);
        type.Field("result", &IntModulo::result);
        type.Field("resultAsInt", &IntModulo::resultAsInt);
    }

protected:
    void Act() override {
        if (diviser.Get() == 0) return Warn("Int Modulo error: division by zero");
        const int64_t rest = int64_t{dividend.Get()} % diviser.Get();  // as an int, the lowest one by -1 would crash
        result.Set(static_cast<float>(rest));
        resultAsInt.Set(static_cast<int>(rest));
    }
};

/// Changes the sign, or does not. It never finishes.
class InvertFloatRandomly : public StateAction {
public:
    Var<float> floatVariable;

    static void Describe(TypeBuilder<InvertFloatRandomly>& type) {
        type.Name("Game", "InvertFloatRandomly");
        type.Base<StateAction>();
        type.Field("floatVariable", &InvertFloatRandomly::floatVariable);
    }

protected:
    void Enter() override {
        if (Chance().Below(0, 2) == 1) floatVariable.Set(-floatVariable.Get());
    }
};

/// Whether two rows of switches agree, as far as the shorter one goes.
class BoolPatternCompare : public RepeatableAction {
public:
    std::vector<Var<bool>> boolSource, boolDestination;
    std::string sendEvent;
    Var<bool> storeResult;

    static void Describe(TypeBuilder<BoolPatternCompare>& type) {
        type.Name("Game", "BoolPatternCompare");
        type.Base<RepeatableAction>();
        type.Field("boolSource", &BoolPatternCompare::boolSource);
        type.Field("boolDestination", &BoolPatternCompare::boolDestination);
        type.Field("sendEvent", &BoolPatternCompare::sendEvent);
        type.Field("storeResult", &BoolPatternCompare::storeResult);
    }

protected:
    void Act() override {
        if (boolSource.empty()) return;
        for (size_t i = 0; i < std::min(boolSource.size(), boolDestination.size()); ++i)
            if (boolSource[i].Get() != boolDestination[i].Get()) return storeResult.Set(false);
        storeResult.Set(true);
        SendEvent(sendEvent);
    }
};

/// Finds the first number that occurs exactly `searchCount` times, as the odd one out in a puzzle. It logs each
/// number that it looks at, and its count.
class GetExceptions : public RepeatableAction {
public:
    std::vector<Var<int>> intVariables;
    std::string groupEvent;
    Var<int> storedValue;
    int searchCount = 0;
    Var<int> searchValue;  // left out: any

    static void Describe(TypeBuilder<GetExceptions>& type) {
        type.Name("Game", "GetExceptions");
        type.Base<RepeatableAction>();
        type.Field("intVariables", &GetExceptions::intVariables);
        type.Field("groupEvent", &GetExceptions::groupEvent);
        type.Field("storedValue", &GetExceptions::storedValue);
        type.Field("searchCount", &GetExceptions::searchCount);
        type.Field("searchValue", &GetExceptions::searchValue);
    }

protected:
    void Act() override {
        std::vector<int> values;
        for (const Var<int>& variable : intVariables)
            if (variable.IsBound()) values.push_back(variable.Get());
        while (!values.empty()) {
            const int value = values.front(), count = static_cast<int>(std::erase(values, value));
            Log::Info(std::to_string(value), &Machine());
            Log::Info(std::to_string(count), &Machine());
            if (count != searchCount || (searchValue.IsBound() && searchValue.Get() != value)) continue;
            storedValue.Set(value);
            return SendEvent(groupEvent);
        }
    }
};

/// Each value moves one place to the front, and the first one to the end.
class RotateVariables : public InstantAction {
public:
    std::vector<AnyVar> vars;

    bool AreOfOneKind() const {
        return std::ranges::all_of(vars, [&](const AnyVar& each) { return each.Kind() == vars.front().Kind(); });
    }

    static void Describe(TypeBuilder<RotateVariables>& type) {
        type.Name("Game", "RotateVariables");
        type.Base<InstantAction>();
        type.Field("vars", &RotateVariables::vars);
    }

protected:
    void Act() override {
        if (!AreOfOneKind())
            return Log::Info("When swapping two properties make shure the types are the same!", &Machine());
        if (vars.empty()) return;
        const AnyVar first = vars.front().Snapshot();
        for (size_t i = 0; i < vars.size(); ++i) vars[i].CopyFrom(i + 1 < vars.size() ? vars[i + 1] : first);
    }
};

bool AreOfOneType(const FieldRef& a, const FieldRef& b) {
    return a.IsBound() && b.IsBound() && a.StoredAs().kind == b.StoredAs().kind &&
           a.StoredAs().type == b.StoredAs().type;
}

class MoveProperty : public InstantAction {
public:
    static constexpr const char* Mistake = "When moving properties make shure the types are the same!";

    FieldRef from, to;

    static void Describe(TypeBuilder<MoveProperty>& type) {
        type.Name("Game", "MoveProperty");
        type.Base<InstantAction>();
        type.Field("from", &MoveProperty::from);
        type.Field("to", &MoveProperty::to);
    }

protected:
    void Act() override {
        if (!AreOfOneType(from, to)) return Log::Info(Mistake, &Machine());
        if (Value value = from.Get(*this); !value.IsNothing()) to.Set(*this, value);
    }
};

class SwapProperty : public InstantAction {
public:
    static constexpr const char* Mistake = "When swapping two properties make shure the types are the same!";

    FieldRef propertyOne, propertyTwo;

    static void Describe(TypeBuilder<SwapProperty>& type) {
        type.Name("Game", "SwapProperty");
        type.Base<InstantAction>();
        type.Field("propertyOne", &SwapProperty::propertyOne);
        type.Field("propertyTwo", &SwapProperty::propertyTwo);
    }

protected:
    void Act() override {
        if (!AreOfOneType(propertyOne, propertyTwo)) return Log::Info(Mistake, &Machine());
        const Value one = propertyOne.Get(*this), two = propertyTwo.Get(*this);
        if (one.IsNothing() || two.IsNothing()) return;
        propertyOne.Set(*this, two);
        propertyTwo.Set(*this, one);
    }
};

/// Whether a field has a value. An empty reference equals nothing, not even another empty one.
class TestProperty : public InstantAction {
public:
    FieldRef property;
    AnyVar testAgainst;
    std::string isTrue, isFalse;

    bool AreComparable() const {
        if (!property.IsBound()) return false;
        const Kind kind = property.StoredAs().kind;
        switch (testAgainst.Kind()) {
        case VariableKind::Bool: return kind == Kind::Bool;
        case VariableKind::Int: return kind >= Kind::Int8 && kind <= Kind::UInt64;
        case VariableKind::Float: return kind == Kind::Float || kind == Kind::Double;
        case VariableKind::Text: return kind == Kind::Text;
        case VariableKind::Vec2: return kind == Kind::Vec2;
        case VariableKind::Vec3: return kind == Kind::Vec3;
        case VariableKind::Color: return kind == Kind::Color;
        case VariableKind::Object:
        case VariableKind::SceneObject:
        case VariableKind::Material: return kind == Kind::Reference;
        default: return false;
        }
    }

    static void Describe(TypeBuilder<TestProperty>& type) {
        type.Name("Game", "TestProperty");
        type.Base<InstantAction>();
        type.Field("property", &TestProperty::property);
        type.Field("testAgainst", &TestProperty::testAgainst);
        type.Field("isTrue", &TestProperty::isTrue);
        type.Field("isFalse", &TestProperty::isFalse);
    }

protected:
    void Act() override {
        if (!AreComparable()) return Log::Info("Make sure the property types are the same!", &Machine());
        const Value value = property.Get(*this);
        SendEvent(!IsEmpty(value) && value == testAgainst.Get() ? isTrue : isFalse);
    }
};

// ---- what the content check can tell beforehand

void RequireFields(FieldRef& a, FieldRef& b, ContentCheck& check, const char* mistake) {
    a.Check(check.Current().Owner());
    b.Check(check.Current().Owner());
    if (!AreOfOneType(a, b)) throw std::invalid_argument(mistake);
}

const bool isRotateChecked = ContentCheck::Add<RotateVariables>([](RotateVariables& action, ContentCheck&) {
    if (!action.AreOfOneKind())
        throw std::invalid_argument("When swapping two variabiles make shure the types are the same!");
});

const bool isMoveChecked = ContentCheck::Add<MoveProperty>([](MoveProperty& action, ContentCheck& check) {
    RequireFields(action.from, action.to, check, MoveProperty::Mistake);
});

const bool isSwapChecked = ContentCheck::Add<SwapProperty>([](SwapProperty& action, ContentCheck& check) {
    RequireFields(action.propertyOne, action.propertyTwo, check, SwapProperty::Mistake);
});

const bool isTestChecked = ContentCheck::Add<TestProperty>([](TestProperty& action, ContentCheck& check) {
    action.property.Check(check.Current().Owner());
    if (!action.AreComparable()) throw std::invalid_argument("Make sure the types are the same!");
});

}

template struct Registered<IntModulo>;
template struct Registered<InvertFloatRandomly>;
template struct Registered<BoolPatternCompare>;
template struct Registered<GetExceptions>;
template struct Registered<RotateVariables>;
template struct Registered<MoveProperty>;
template struct Registered<SwapProperty>;
template struct Registered<TestProperty>;
