#pragma once
#include <string>
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// An element of the interface that can be shown, hidden and given another picture.
class UIObject : public Component {
public:
    std::string uniqueID;  // a designer's note

    bool Active() const;
    void SetActive(bool active);
    void Show() { SetActive(true); }
    void Hide() { SetActive(false); }
    Ref<Picture> ObjectImage() const;
    void SetObjectImage(Picture* image);  // takes over its sprite

private:
    static void Describe(TypeBuilder<UIObject>& type);
    friend TypeAccess;
};
