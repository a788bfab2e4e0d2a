#pragma once
#include <memory>
#include <string>
#include <utility>
#include <vector>
#include "engine/animation/StateVariables.h"
#include "engine/content/ContentFile.h"
#include "engine/scene/Asset.h"

namespace engine {

class ContentCheck;

/// A state machine as designers write it, shared by all objects that run it.
class MachineFile : public Asset {
public:
    struct State {
        std::string name;
        const JsonValue* actions = nullptr;           // none: it has none
        std::vector<std::pair<std::string, int>> on;  // events, and where they lead
        int finished = -1;                            // where it goes once all actions have finished
    };

    const std::vector<State>& States() const { return states; }
    int Start() const { return start; }
    int Find(const std::string& state) const;  // -1: there is none

    /// Gives a machine all variables of the file, in the designer's order, with the values it has already.
    void Complete(StateVariables& stored) const;

    /// For each state its actions, connected to the machine's variables.
    std::vector<std::vector<StateAction*>> CreateActions(StateMachine& machine) const;

private:
    std::shared_ptr<const ContentFile> file;
    std::vector<State> states;
    int start = 0;
    StateVariables variables;

    static Asset* Load(const std::string& name);
    static const bool hasLoader;
    static const bool isChecked;
    static void Check(StateMachine& machine, ContentCheck& check);
    void Read();
    int StateIn(const JsonValue& json) const;

    static void Describe(TypeBuilder<MachineFile>& type);
    friend TypeAccess;
};

}
