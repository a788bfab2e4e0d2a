#pragma once
#include <cstdint>
#include <string>
#include <unordered_map>
#include "game/core/sharing/ZDShareItem.h"

class ShareFolder;

/// The numbers by which things are known follow from their place in the content, so an update gives new ones to all
/// that it builds elsewhere, or in furniture of another name. Here is which number each has today, in the games of all
/// places. Whatever is read of saves goes through it, because what is away keeps its old number until it is saved
/// again.
class TodaysNumbers {
public:
    explicit TodaysNumbers(ShareFolder& folder) : folder(folder) {}

    void Load();
    void Save();  // part of a save
    /// Things of this game are built under other numbers, by those of then.
    void Change(const std::unordered_map<int32_t, int32_t>& numbers, const std::vector<Ref<SceneObject>>& today);

    void Renew(ShareInformation& identity) const;
    /// What is not said to come from another game is of this one.
    void Renew(SceneObject& tree) const;
    std::string Renew(const std::string& identity) const;  // as `ShareInformation::ToString` names it

private:
    ShareFolder& folder;
    std::unordered_map<int64_t, int32_t> todays;  // by game and number

    std::string File() const;
    void Renew(int32_t& number, int32_t game) const;
    void Renew(SceneObject& object, int32_t game) const;
};
