#pragma once
#include <memory>
#include <random>
#include <vector>
#include "engine/device/Bytes.h"

/// Something that reads saves or downloads.
class Target {
public:
    std::vector<engine::Bytes> sound;  // what it reads without complaint

    virtual ~Target() = default;
    virtual void Read(const engine::Bytes& bytes) = 0;

    static std::unique_ptr<Target> Records();
    static std::unique_ptr<Target> Graphs();
    static std::unique_ptr<Target> AssetFile();
    static std::unique_ptr<Target> Indexes();
    static std::unique_ptr<Target> Promotions();
    static std::unique_ptr<Target> Bundles();
};

/// A few random changes, of the kinds that broken disks, half-written files and meddling people make.
engine::Bytes Damage(engine::Bytes bytes, std::minstd_rand& chance);
