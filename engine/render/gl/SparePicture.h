#pragma once
#include <utility>
#include "engine/core/Ref.h"
#include "engine/render/RenderTarget.h"

namespace engine {

/// A target to work in for a while, of the size and format of another one. Its content is whatever was left in it.
class SparePicture {
public:
    explicit SparePicture(const RenderTarget& like);
    ~SparePicture();
    SparePicture(SparePicture&& other) noexcept : picture(std::exchange(other.picture, nullptr)) {}
    SparePicture& operator=(SparePicture&& other) noexcept {
        std::swap(picture, other.picture);
        return *this;
    }

    RenderTarget& operator*() const { return *picture; }

private:
    RenderTarget* picture;
};

}
