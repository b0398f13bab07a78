#pragma once

#include <atomic>
#include <mutex>

/// A plain object that is created on first access and lives as long as the process.
template <class T> class AbstractSingleton {
public:
    static T& Instance() {
        if (T* made = instance) return *made;
        std::lock_guard guard(lock);
        if (instance == nullptr) {
            T* made = new T;
            made->Init();
            instance = made;
        }
        return *instance;
    }
    virtual ~AbstractSingleton() = default;

protected:
    /// Called once, right after the object has been created.
    virtual void Init() {}

private:
    inline static std::mutex lock;
    inline static std::atomic<T*> instance = nullptr;
};
