#pragma once
#include <cstddef>
#include <vector>

namespace engine {

/// An asset whose bulk, pixels or samples, can leave memory while the asset stays, and comes back from its file
/// when it is needed. `AssetMemory` decides when.
class Reloadable {
public:
    mutable bool wasUsed = false;  // drawn or heard since memory was last tidied

    Reloadable();
    Reloadable(const Reloadable&) = delete;
    virtual ~Reloadable();
    static const std::vector<Reloadable*>& All();

    virtual void ReadAhead() const = 0;  // by a worker
    virtual void UnloadData() = 0;       // keeps what could not be loaded again
    virtual size_t BytesHeld() const = 0;

private:
    size_t place;  // in the list of all
};

}
