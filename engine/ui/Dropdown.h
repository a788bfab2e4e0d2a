#pragma once
#include <string>
#include <vector>
#include "engine/core/Event.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/Widget.h"
#include "engine/ui/fwd.h"

namespace engine {

/// One of several texts. A tap opens the list; a tap on an entry chooses it, one elsewhere closes the list.
class Dropdown : public Widget, public IPointerClick {
public:
    Event<int> OnValueChanged;  // on a real change, by hand or by code
    Ref<Label> label;           // shows the chosen text
    Ref<SceneObject> list;      // there while it is open
    Ref<SceneObject> entry;     // in the list, inactive: copied for each text, which its label shows

    const std::vector<std::string>& Options() const { return options; }
    void SetOptions(std::vector<std::string> texts);  // clamps the value silently
    int Value() const { return value; }               // place in the options
    void SetValue(int place);

    void Open();
    void Close();
    void PointerClick(const PointerEvent& event) override;

    static void PressedOn(const SceneObject* element);  // for those who route the input

protected:
    void Wake() override;
    void OnDisabled() override { Close(); }

private:
    std::vector<std::string> options;
    std::vector<Ref<SceneObject>> entries;  // while it is open
    int value = 0;

    void Show();

    static void Describe(TypeBuilder<Dropdown>& type);
    friend TypeAccess;
};

/// On an entry of an open list.
class DropdownEntry : public Component, public IPointerClick {
public:
    Ref<Dropdown> dropdown;
    int place = 0;

    void PointerClick(const PointerEvent& event) override;

private:
    static void Describe(TypeBuilder<DropdownEntry>& type);
    friend TypeAccess;
};

}
