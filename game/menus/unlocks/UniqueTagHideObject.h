#pragma once
#include <vector>
#include "engine/scene/Component.h"
#include "game/core/handles/RefCounter.h"

class ObjectUniqueTag;
class RefCountedHideBehaviour;

/// Hides an object while at least one of its tags is unlocked.
class UniqueTagHideObject : public Component {
public:
    std::vector<Ref<ObjectUniqueTag>> _tags;
    Ref<RefCountedHideBehaviour> _hideBehaviour;

protected:
    void Start() override;
    void OnDestroyed() override;

private:
    RefCounter::Handle _handle;

    void Evaluate(bool);

    static void Describe(TypeBuilder<UniqueTagHideObject>& type);
    friend TypeAccess;
};
