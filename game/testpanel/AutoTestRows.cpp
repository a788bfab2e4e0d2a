#include "game/testpanel/AutoTestRows.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"

/// What a click on its button does.
class AutoTestClick : public Component {
public:
    MethodCall call;

    void Run() { call.Run(); }

private:
    static void Describe(TypeBuilder<AutoTestClick>& type) {
        type.Name("Game", "AutoTestClick");
        type.Base<Component>();
        type.NeverSaved();
    }
    friend TypeAccess;
};
template struct Registered<AutoTestClick>;

SceneObject& AutoTestRows::Add(const SceneObject& blueprint, const Transform& parent, const std::string& name) {
    SceneObject& row = Copy(blueprint, &parent.Owner());
    row.name = name;
    row.Place().SetScale({1, 1, 1});
    return row;
}

void AutoTestRows::Clear(const Transform& parent) {
    for (Transform* row : std::vector(parent.Children())) {
        row->Owner().SetActive(false);
        Destroy(&row->Owner());
    }
}

void AutoTestRows::SetText(const SceneObject& row, const std::string& text) {
    row.Below<Label>(Inactive::Include)->text = text;
}

Picture& AutoTestRows::PictureOf(const SceneObject& row) {
    return *row.Place().Children().at(0)->Owner().Get<Picture>();
}

void AutoTestRows::Bind(Button& button, MethodCall onClick) {
    auto& click = button.Owner().Add<AutoTestClick>();
    click.call = std::move(onClick);
    button.OnClick.Add(&click, &AutoTestClick::Run);
}

std::string AutoTestRows::Without(std::string name, std::string_view part) {
    for (size_t at = 0; (at = name.find(part, at)) != name.npos;) name.erase(at, part.size());
    return name;
}
