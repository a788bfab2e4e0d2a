#include "engine/ui/InputField.h"
#include <algorithm>
#include <utility>
#include "engine/core/Letters.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Keyboard.h"
#include "engine/render/text/Font.h"
#include "engine/render/text/FontFace.h"
#include "engine/render/text/Paragraph.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIRectangle.h"

namespace engine {

static Ref<InputField> typingField;

bool InputField::HasKeyboard() const { return typingField == this && Keyboard::IsOpen(); }

void InputField::PointerClick(const PointerEvent&) {
    isSelected = !HasKeyboard();
    if (!isSelected) return;
    typingField = this;
    Keyboard::Open();
}

void InputField::OnDisabled() {
    if (HasKeyboard()) Keyboard::Close();
    Show();
}

void InputField::PressedOn(const SceneObject* element) {
    if (!typingField || !typingField->HasKeyboard()) return;
    if (!element || !element->Place().IsPartOf(typingField->Place())) Keyboard::Close();
}

void InputField::TakeTyped() {
    if (!typingField) {
        if (typingField.Id()) {  // the field was destroyed while it had the keyboard
            Keyboard::Close();
            typingField = nullptr;
        }
        return;
    }
    Ref<InputField> field = typingField;
    std::string typed = Keyboard::TakeTyped();
    if (!typed.empty()) field->Type(typed);
    if (!field) return;
    field->Show();
    if (!Keyboard::IsOpen()) typingField = nullptr;
}

/// Without what the label would show as boxes, such as most emoji.
static std::string DrawablePart(std::string_view typed, const Label& label) {
    const Font& font = label.font ? *label.font : Font::Standard();
    std::string drawable;
    bool wasLastDrawn = true;
    for (size_t end = 0, at = 0; at < typed.size(); at = end) {
        end = at + Letters::First(typed.substr(at), 1).size();
        const std::u32string letter = Paragraph::Decode(typed.substr(at, end - at));
        const bool isJoiner = letter[0] == 0x200d || letter[0] == 0xfe0f;  // belongs to the character before it
        if (!isJoiner)
            wasLastDrawn = letter[0] < ' ' || std::ranges::any_of(font.Faces(letter), [&](const FontFace* face) {
                               return face->Has(letter[0]);
                           });
        if (wasLastDrawn) drawable += typed.substr(at, end - at);
    }
    return drawable;
}

void InputField::Type(std::string_view typed) {
    std::string drawable;
    if (label) typed = drawable = DrawablePart(typed, *label);
    std::string changed = text;
    bool isDone = false;
    for (char c : typed) {
        if (c == '\n') {
            isDone = true;
            break;
        }
        if (c == Keyboard::SelectAll[0]) {
            isSelected = true;
            continue;
        }
        if (std::exchange(isSelected, false) && !changed.empty()) {
            changed.clear();
            if (c == '\b') continue;
        }
        if (c != '\b') {
            changed += c;
            continue;
        }
        while (!changed.empty() && Letters::IsWithinLetter(changed.back())) changed.pop_back();
        if (!changed.empty()) changed.pop_back();
    }
    if (characterLimit > 0) changed.resize(Letters::First(changed, static_cast<size_t>(characterLimit)).size());
    if (isDone) Keyboard::Close();
    SetText(std::move(changed));
}

void InputField::SetText(std::string value) {
    std::erase_if(value, [](char c) { return c == '\n' || c == '\r'; });
    if (value == text) return;
    text = std::move(value);
    Show();
    if (Owner().InScene()) OnValueChanged.Raise(text);
}

void InputField::Show() {
    if (placeholder) placeholder->SetActive(text.empty() && !HasKeyboard());
    const bool showsSelection = isSelected && HasKeyboard() && !text.empty();
    if (label)
        label->text = HasKeyboard() && !showsSelection ? text + "|" : text;  // a blinking caret would move the text
    if (!selection) return;
    selection->Owner().SetActive(showsSelection);
    if (label && showsSelection) selection->SetSize(Axis::X, label->TextSize().x);
}

void InputField::Describe(TypeBuilder<InputField>& type) {
    type.Name("Engine", "InputField");
    type.Base<Component>();
    type.Property("text", &InputField::Text, &InputField::SetText);
    type.Field("label", &InputField::label);
    type.Field("placeholder", &InputField::placeholder);
    type.Field("selection", &InputField::selection);
    type.Field("characterLimit", &InputField::characterLimit);
    type.Event("OnValueChanged", &InputField::OnValueChanged);
}

}

template struct Registered<engine::InputField>;
