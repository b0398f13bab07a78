#pragma once

#include "game/persistence/saves/SaveFileManager.h"

#include <map>
#include <vector>

/// A list or map that is stored under one key of a save file, and written back with every change.
///
/// If it is created before the saves are loaded, it is empty until then, and changes nothing in the file.
template <class T> class SaveCollection {
public:
    SaveCollection(std::string key, std::string fileName) : key(std::move(key)), fileName(std::move(fileName)) {
        SaveFileManager::OnDataLoaded(this, &SaveCollection::ForceReload);
    }
    ~SaveCollection() { SaveFileManager::ForgetOnDataLoaded(this); }
    SaveCollection(const SaveCollection&) = delete;

    engine::Event<> OnChanged;

    const T& Values() const { return values; }
    auto begin() const { return values.begin(); }
    auto end() const { return values.end(); }
    std::size_t Count() const { return values.size(); }

    void Clear() {
        Change([](T& all) {
            all.clear();
            return true;
        });
    }
    /// Reads the values from the file. Call this after something else has changed it.
    void ForceReload() {
        values = SaveFileManager::Get(key, T(), fileName);
        OnChanged();
    }

protected:
    /// `change` returns whether there is something to write back. Only logs an error while the saves aren't loaded.
    template <class F> bool Change(F change) {
        if (SaveFileManager::LoadedStatus() != LoadStatus::Loaded) {
            engine::Log::Error("Unsafe save attempt - {}", key);
            return false;
        }
        if (!change(values)) return false;
        SaveFileManager::Set(key, values, fileName);
        OnChanged();
        return true;
    }

private:
    const std::string key, fileName;
    T values;
};

template <class K, class V> class SaveDictionary : public SaveCollection<std::map<K, V>> {
    using Map = std::map<K, V>;

public:
    using SaveCollection<Map>::SaveCollection;

    bool ContainsKey(const K& key) const { return this->Values().contains(key); }
    /// Throws if there is no such key.
    const V& operator[](const K& key) const { return this->Values().at(key); }

    /// Adds or replaces a value.
    void Set(const K& key, const V& value) {
        this->Change([&](Map& all) {
            all[key] = value;
            return true;
        });
    }
    /// Throws if the key already exists.
    void Add(const K& key, const V& value) {
        this->Change([&](Map& all) {
            if (!all.try_emplace(key, value).second) throw std::invalid_argument("the key already exists");
            return true;
        });
    }
    bool Remove(const K& key) {
        return this->Change([&](Map& all) { return all.erase(key) > 0; });
    }
};

template <class T> class SaveList : public SaveCollection<std::vector<T>> {
    using List = std::vector<T>;

public:
    using SaveCollection<List>::SaveCollection;

    const T& operator[](std::size_t index) const { return this->Values().at(index); }

    void Add(const T& value) { Insert(this->Count(), value); }
    void Insert(std::size_t index, const T& value) {
        this->Change([&](List& all) {
            if (index > all.size()) throw std::out_of_range("there is no index " + std::to_string(index));
            all.insert(all.begin() + static_cast<std::ptrdiff_t>(index), value);
            return true;
        });
    }
    void Set(std::size_t index, const T& value) {
        this->Change([&](List& all) {
            all.at(index) = value;
            return true;
        });
    }
    void AddRange(const List& added) {
        this->Change([&](List& all) {
            all.insert(all.end(), added.begin(), added.end());
            return true;
        });
    }
    void RemoveAt(std::size_t index) {
        this->Change([&](List& all) {
            if (index >= all.size()) throw std::out_of_range("there is no index " + std::to_string(index));
            all.erase(all.begin() + static_cast<std::ptrdiff_t>(index));
            return true;
        });
    }
    /// Removes the first element that equals `value`.
    bool Remove(const T& value) {
        return this->Change([&](List& all) {
            const auto found = std::find(all.begin(), all.end(), value);
            if (found == all.end()) return false;
            all.erase(found);
            return true;
        });
    }
    template <class Test> bool RemoveAll(Test test) {
        return this->Change([&](List& all) { return std::erase_if(all, test) > 0; });
    }
    template <class Less = std::less<>> void Sort(Less less = {}) {
        this->Change([&](List& all) {
            std::stable_sort(all.begin(), all.end(), less);
            return true;
        });
    }
};
