#pragma once
#include <functional>
#include <memory>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>
#include "engine/core/Object.h"
#include "engine/core/Storage.h"
#include "engine/device/json/JsonValue.h"
#include "engine/scene/fwd.h"

namespace engine {

class ContentBuild;

/// Finds the designers' mistakes without playing: builds every scene, and every blueprint that no scene holds, and
/// shows what it built to the checks. A class adds its own check, in its own file:
///
///     const bool isDoorChecked = ContentCheck::Add<Door>([](Door& door, ContentCheck& check) {
///         if (door.speed <= 0) check.Report(door, "speed", "such a door never opens");
///     });
///
/// Nothing is awake meanwhile. What a check throws is reported as a mistake.
class ContentCheck {
public:
    /// Logs each mistake once, with file and place, and answers how many there are. `listsUnused` also prints the
    /// component classes that the content does not use.
    static int Run(bool listsUnused = false);

    /// For each component or state action of that class, or each record of that type in the fields that content wrote.
    template <class T> static bool Add(void (*run)(T& subject, ContentCheck& check)) { return AddWith<T>(run); }
    template <class T> static bool AddWith(std::function<void(T& subject, ContentCheck& check)> run) {
        return AddFor(TypeOf<T>(), [run = std::move(run)](void* subject, ContentCheck& check) {
            if constexpr (std::is_base_of_v<Object, T>) run(static_cast<T&>(*static_cast<Object*>(subject)), check);
            else run(*static_cast<T*>(subject), check);
        });
    }
    /// For what only all files together can tell. Not run on a test stage, which is only a part of the content.
    static bool AddAtEnd(void (*run)(ContentCheck& check));

    /// Of the file that is being checked; a blueprint by itself is no scene, and may lack what scenes provide.
    bool IsScene() const;
    const std::string& FileName() const;
    template <class T> std::vector<T*> All() const {  // its components of that class, in tree order
        std::vector<T*> found;
        for (Object* component : AllOf(TypeOf<T>())) found.push_back(static_cast<T*>(component));
        return found;
    }
    bool Holds(const SceneObject& object) const;  // false for the parts of a blueprint that it only refers to
    std::string PathOf(const SceneObject& object) const;

    /// The component that is being checked, or that holds the record or action.
    Component& Current() const { return *current; }
    const JsonValue& CurrentPlace() const { return *place; }
    /// As content wrote it; where it did not, the place of the component.
    const JsonValue& Written(const Object& object, const std::string& field) const;

    void Report(const Object& object, const std::string& field, const std::string& mistake) const;
    void Report(const JsonValue& where, const std::string& mistake) const;

    /// Runs the checks of an object that the current component owns.
    void Check(Object& object, const JsonValue& where);

    /// Of the references and bound calls that content gave to the component.
    void
    ForEachReference(Component& component,
                     const std::function<void(const std::string& field, const Type& type, Object& target)>& use) const;
    void ForEachCall(Component& component,
                     const std::function<void(const std::string& event, const BoundCall& call)>& use) const;

private:
    struct Memory;

    std::shared_ptr<ContentBuild> build;
    std::shared_ptr<Memory> memory;
    Component* current = nullptr;
    const JsonValue* place = nullptr;

    static bool AddFor(const Type& type, std::function<void(void*, ContentCheck&)> run);
    const std::vector<Object*>& AllOf(const Type& type) const;
    void CheckFile(const std::string& name);
    void CheckComponent(Component& component);
    void RunChecks(const Type& type, void* subject);
};

}
