#pragma once
#include <memory>
#include <optional>
#include "engine/scene/tasks/CancelSource.h"
#include "game/promotion/client/IFileClient.h"
#include "game/promotion/data/CrossPromoConfiguration.h"
#include "game/promotion/gates/IParentalGate.h"

class BlueprintProvider;

/// Shows the gate that stands before every way out of the app, one at a time.
/// It belongs to a `shared_ptr`: a gate that is up stays to its end, also when the scene changes.
class ParentalViewSystem : public std::enable_shared_from_this<ParentalViewSystem> {
public:
    static constexpr const char* parentalGateKey = "parental_gate";  // false: a group needs no gate

    Event<Ref<IParentalGate>> Instantiated;  // a gate has been placed and is about to be shown

    ParentalViewSystem(Ref<BlueprintProvider> blueprintProvider, Ref<IFileClient> fileClient)
        : _blueprintProvider(blueprintProvider), _fileClient(fileClient) {}

    bool IsVisible() const { return _showTask && !_showTask->IsDone(); }
    /// True only when a grown-up passed; false at once while another gate is up.
    Task<bool> Show(Ref<BlueprintProvider> otherGate = nullptr);
    Task<bool> ShowParentalByGroup(GamesGroup::Pointer group);
    void Dispose(bool cancel);  // `cancel` takes a running gate down

private:
    Ref<BlueprintProvider> _blueprintProvider;
    Ref<IFileClient> _fileClient;
    std::optional<Task<bool>> _showTask;
    std::optional<CancelSource> _cancellationTokenSource;

    Task<bool> ShowAndRelease(Ref<BlueprintProvider> provider);
    Task<bool> ShowInternal(Ref<BlueprintProvider> provider, CancelToken cancellationToken);
};
