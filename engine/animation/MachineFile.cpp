#include "engine/animation/MachineFile.h"
#include <algorithm>
#include "engine/animation/MachineBuilder.h"
#include "engine/animation/StateAction.h"
#include "engine/animation/StateMachine.h"
#include "engine/content/ContentCheck.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Assets.h"

namespace engine {

namespace {

const JsonValue::Map& MapIn(const JsonValue* json) {
    static const JsonValue::Map none;
    if (!json) return none;
    if (auto* map = json->As<JsonValue::Map>()) return *map;
    throw JsonReader::Misfit(*json, "is no map");
}

const JsonValue::List& ActionsIn(const MachineFile::State& state) {
    static const JsonValue::List none;
    if (!state.actions) return none;
    if (auto* list = state.actions->As<JsonValue::List>()) return *list;
    throw JsonReader::Misfit(*state.actions, "is no list");
}

/// A list that is complete stays where it is: a load may still have to bind its references.
template <class List> void CompleteList(List& stored, const List& designed) {
    if (std::ranges::equal(stored, designed, {}, &List::value_type::name, &List::value_type::name)) return;
    List all = designed;
    for (auto& variable : all)
        if (auto old = std::ranges::find(stored, variable.name, &List::value_type::name); old != stored.end())
            variable.value = old->value;
    stored = std::move(all);
}

}

const bool MachineFile::hasLoader = Assets::AddLoader(TypeOf<MachineFile>(), Load);

Asset* MachineFile::Load(const std::string& name) {
    if (!ContentFile::Exists(name)) return nullptr;
    auto file = ContentFile::Read(name);
    if (!file->Root().Find("states") || !file->Root().Find("start")) return nullptr;
    auto* machine = new MachineFile;
    machine->file = std::move(file);
    machine->Read();
    return machine;
}

int MachineFile::Find(const std::string& state) const {
    const auto found = std::ranges::find(states, state, &State::name);
    return found == states.end() ? -1 : static_cast<int>(found - states.begin());
}

int MachineFile::StateIn(const JsonValue& json) const {
    auto* name = json.As<std::string>();
    const int state = name ? Find(*name) : -1;
    if (state < 0) throw JsonReader::Misfit(json, "there is no such state");
    return state;
}

/// Whatever is wrong is reported here, once, and not again by each machine.
void MachineFile::Read() {
    MachineBuilder builder(*file, variables, nullptr);
    const JsonValue& root = file->Root();
    builder.Try(root, [&] {
        for (auto& [name, json] : MapIn(&root))
            if (name != "start" && name != "variables" && name != "states")
                throw JsonReader::Misfit(json, "a machine has no " + name);
        for (auto& [name, json] : MapIn(root.Find("variables")))
            builder.Try(json, [&] { builder.ReadVariable(name, json); });
        for (auto& [name, json] : MapIn(root.Find("states"))) states.push_back({name});
    });
    builder.Try(root, [&] { start = StateIn(*root.Find("start")); });

    for (State& state : states) {
        const JsonValue& json = *root.Find("states")->Find(state.name);
        builder.Try(json, [&] {
            for (auto& [key, value] : MapIn(&json)) {
                if (key == "actions") state.actions = &value;
                else if (key == "finished") builder.Try(value, [&] { state.finished = StateIn(value); });
                else if (key != "on") throw JsonReader::Misfit(value, "a state has no " + key);
            }
            for (auto& [event, next] : MapIn(json.Find("on")))
                builder.Try(next, [&] { state.on.emplace_back(event, StateIn(next)); });
            for (const JsonValue& action : ActionsIn(state))
                builder.Try(action, [&] { DestroyNow(builder.CreateAction(action)); });
        });
    }
}

void MachineFile::Complete(StateVariables& stored) const {
    CompleteList(stored.ints, variables.ints);
    CompleteList(stored.bools, variables.bools);
    CompleteList(stored.floats, variables.floats);
    CompleteList(stored.texts, variables.texts);
    CompleteList(stored.vec2s, variables.vec2s);
    CompleteList(stored.vec3s, variables.vec3s);
    CompleteList(stored.colors, variables.colors);
    CompleteList(stored.objects, variables.objects);
    CompleteList(stored.sceneObjects, variables.sceneObjects);
    CompleteList(stored.materials, variables.materials);
    CompleteList(stored.arrays, variables.arrays);
}

std::vector<std::vector<StateAction*>> MachineFile::CreateActions(StateMachine& machine) const {
    MachineBuilder builder(*file, machine.variables, &machine);
    builder.isQuiet = true;
    std::vector<std::vector<StateAction*>> all(states.size());
    for (size_t i = 0; i < states.size(); ++i) {
        if (!states[i].actions || !states[i].actions->As<JsonValue::List>()) continue;
        for (const JsonValue& action : ActionsIn(states[i]))
            builder.Try(action, [&] { all[i].push_back(builder.CreateAction(action)); });
    }
    return all;
}

const bool MachineFile::isChecked = ContentCheck::Add<StateMachine>(Check);

/// What the file alone cannot tell: whether its actions fit the object that runs it.
void MachineFile::Check(StateMachine& machine, ContentCheck& check) {
    if (machine.machine.empty()) return;
    Ref<MachineFile> file = Assets::Load<MachineFile>(machine.machine);
    if (!file) return check.Report(machine, "machine", "there is no state machine \"" + machine.machine + "\"");
    machine.variables.ForEachList([&](auto& list) {
        for (auto& variable : list)
            if (file->variables.KindOf(variable.name) == VariableKind::None)
                check.Report(machine, "variables", machine.machine + " has no variable " + variable.name);
    });

    file->Complete(machine.variables);
    MachineBuilder builder(*file->file, machine.variables, &machine);
    builder.isQuiet = true;
    for (const State& state : file->states) {
        if (!state.actions || !state.actions->As<JsonValue::List>()) continue;
        for (const JsonValue& json : ActionsIn(state))
            builder.Try(json, [&] {
                StateAction* action = builder.CreateAction(json);
                check.Check(*action, json);
                DestroyNow(action);
            });
    }
}

void MachineFile::Describe(TypeBuilder<MachineFile>& type) {
    type.Name("Engine", "MachineFile");
    type.Base<Asset>();
}

}

template struct Registered<engine::MachineFile>;
