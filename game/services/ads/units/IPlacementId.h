#pragma once

/// An ad unit that its network knows by a number.
struct IPlacementId {
    virtual ~IPlacementId() = default;
    virtual int PlacementId() const = 0;
};
