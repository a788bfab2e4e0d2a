#pragma once
#include <optional>
#include "engine/scene/tasks/CancelSource.h"
#include "game/promotion/events/PromotionServices.h"

class BlueprintProvider;

/// Loads and shows one screen at a time, and lets its blueprint go when it has closed. A screen outlives scenes,
/// but not its system, whose services it works with. This is the part that does not depend on the kind of screen.
class ScreenSystemBase : public Tracked, public PromotionServices {
public:
    /// The events and the gates may be missing.
    ScreenSystemBase(const PromotionServices& services, Ref<BlueprintProvider> blueprintProvider);
    ~ScreenSystemBase() override;

    bool IsVisible() const { return _showView && !_showView->IsDone(); }  // also while it is being loaded
    /// Ends when the screen has closed. While it is up, a second call only waits for that.
    Task<> ShowAsync();

protected:
    /// Finds the screen in the copy of the blueprint, and shows it. None when there is none.
    virtual Ref<Component> Present(SceneObject& copy) = 0;

private:
    Ref<BlueprintProvider> _blueprintProvider;
    Ref<SceneObject> view;
    std::optional<Task<>> _showView;
    CancelSource life;

    Task<> InternalShowAsync(Ref<BlueprintProvider> provider, CancelToken token);
};
