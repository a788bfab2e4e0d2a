#pragma once
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvent.h"
#include "game/core/Engine.h"

/// Steps through a ring of values: a tap at its left or right end goes back or on, one in the middle chooses.
class ZDValuesEnumerator : public Component, public IPointerClick {
public:
    Ref<Graphic> targetObject;  // handed on with each change
    Event<int, Graphic*> indexChanged;
    Event<ZDValuesEnumerator*> selected;

    uint32_t Lenght() const { return lenght; }
    void SetLenght(uint32_t count);
    int GetCurrentIndex() const { return index; }
    int SetCurrentIndex(int wanted);  // clamped
    void Left();
    void Right();

    void PointerClick(const PointerEvent& event) override;

protected:
    void Wake() override;

private:
    uint32_t lenght = 0;
    Ref<UIRectangle> rectTransform;
    int index = 0;

    int Last() const;

    static void Describe(TypeBuilder<ZDValuesEnumerator>& type);
    friend TypeAccess;
};
