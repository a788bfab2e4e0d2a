#pragma once
#include <string>
#include <vector>
#include "engine/core/Log.h"
#include "engine/core/Type.h"

/// Which records and fields are stored, and by which former names old files know a field.
struct ISerializationPolicy {
    virtual ~ISerializationPolicy() = default;
    virtual bool ShouldSerialize(const engine::Type& type) const = 0;
    virtual bool ShouldSerialize(const engine::FieldInfo& field) const = 0;
    virtual std::vector<std::string> GetAlternateNames(const engine::FieldInfo& field) const = 0;
};

/// As the types describe themselves.
struct EngineSerializationPolicy : ISerializationPolicy {
    bool ShouldSerialize(const engine::Type& type) const override { return !type.neverSaved; }
    bool ShouldSerialize(const engine::FieldInfo&) const override { return true; }
    std::vector<std::string> GetAlternateNames(const engine::FieldInfo& field) const override {
        return field.formerNames;
    }
};

/// Hears why a type cannot be stored as it should. Called from any thread.
struct ILogger {
    virtual ~ILogger() = default;
    virtual void Error(std::string message) = 0;
};

struct EngineLogger : ILogger {
    void Error(std::string message) override { engine::Log::Error(std::move(message)); }
};
