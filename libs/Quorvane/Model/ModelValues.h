#pragma once

#include <atomic>
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <new>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace Quorvane {

// Values of any type by name, in little room: a unit has some forty, and screens hold thousands of units. The
// first value of a name fixes its type. For one thread at a time.
//
// A name is kept as a number of 64 bits made of its text. Small values stand beside it; others, texts among
// them, stay where they are until the record goes.
class ModelValues {
public:
    ModelValues() = default;
    ~ModelValues() { clear(); }
    ModelValues(const ModelValues&) = delete;
    ModelValues& operator=(const ModelValues& other) {
        if (this == &other) return *this;
        clear();
        numbers = other.numbers;
        cells = other.cells;
        for (Cell& cell : cells) {
            if (cell.type->copy) cell.type->copy(cell);
        }
        return *this;
    }

    // The value, or null when the name has none. `wrongType` is told of one of another type.
    template <class T, class WrongType>
    const T* find(std::string_view name, WrongType wrongType) const;
    template <class T, class WrongType>
    void set(std::string_view name, T value, WrongType wrongType);
    // Room for as many: spares the steps in which a record grows.
    void reserve(std::size_t count) {
        numbers.reserve(count);
        cells.reserve(count);
    }

private:
    struct Cell;
    struct Type {  // null for those that stand in the cell
        void (*destroy)(const Cell& cell);
        void (*copy)(Cell& cell);  // gives it a value of its own
    };
    struct Cell {
        const Type* type;
        alignas(8) unsigned char value[8];  // or the address of one
    };

    template <class T>
    static constexpr bool isSmall = std::is_trivially_copyable_v<T> && sizeof(T) <= sizeof(Cell::value) &&
                                    alignof(T) <= 8;
    template <class T>
    static void destroy(const Cell& cell) {
        delete valueIn<T>(cell);
    }
    template <class T>
    static void copy(Cell& cell) {
        const T* own = new T(*valueIn<T>(cell));
        std::memcpy(cell.value, &own, sizeof own);
    }
    template <class T>
    static constexpr Type typeOf{isSmall<T> ? nullptr : &destroy<T>,
                                 isSmall<T> ? nullptr : &copy<T>};  // its address names the type

    void clear() {
        for (const Cell& cell : cells) {
            if (cell.type->destroy) cell.type->destroy(cell);
        }
        numbers.clear();
        cells.clear();
    }

    template <class T>
    static T* valueIn(const Cell& cell);
    static std::uint64_t numberOf(std::string_view name);
    const Cell* cellOf(std::uint64_t number) const;

    // Where names were found last, by their first bits: records of a kind are alike, and so are the next
    // questions. Only a hint, shared by all records and threads.
    inline static std::atomic<std::uint8_t> lastPlaces[256];

    std::vector<std::uint64_t> numbers;  // those of the names, apart from the cells: a search reads only them
    std::vector<Cell> cells;
};

inline std::uint64_t ModelValues::numberOf(std::string_view name) {
    const char* text = name.data();
    const std::size_t size = name.size();
    std::uint64_t number = size;
    // No step loses anything, so two names of up to eight letters never share a number.
    const auto add = [&number](std::uint64_t letters) {
        number = (number ^ letters) * 0x9E3779B97F4A7C15;
        number ^= number >> 32;
    };
    const auto eight = [](const char* from) {
        std::uint64_t letters;
        std::memcpy(&letters, from, 8);
        return letters;
    };
    if (size >= 8) {
        for (std::size_t i = 0; i + 8 < size; i += 8) add(eight(text + i));
        add(eight(text + size - 8));
    } else {
        std::uint64_t letters = 0;
        for (std::size_t i = 0; i < size; ++i) letters = letters << 8 | static_cast<unsigned char>(text[i]);
        add(letters);
    }
    return number;
}

inline const ModelValues::Cell* ModelValues::cellOf(std::uint64_t number) const {
    const std::uint64_t* first = numbers.data();
    const std::size_t count = numbers.size();
    std::atomic<std::uint8_t>& known = lastPlaces[number >> 56];
    const std::size_t last = known.load(std::memory_order_relaxed);
    if (last < count && first[last] == number) return &cells[last];
    for (std::size_t i = 0; i < count; ++i) {
        if (first[i] != number) continue;
        known.store(static_cast<std::uint8_t>(i), std::memory_order_relaxed);
        return &cells[i];
    }
    return nullptr;
}

template <class T>
T* ModelValues::valueIn(const Cell& cell) {
    if constexpr (isSmall<T>) {
        return reinterpret_cast<T*>(const_cast<unsigned char*>(cell.value));
    } else {
        T* value;
        std::memcpy(&value, cell.value, sizeof value);
        return value;
    }
}

template <class T, class WrongType>
const T* ModelValues::find(std::string_view name, WrongType wrongType) const {
    const Cell* cell = cellOf(numberOf(name));
    if (!cell) return nullptr;
    if (cell->type != &typeOf<T>) wrongType(name);
    return valueIn<T>(*cell);
}

template <class T, class WrongType>
void ModelValues::set(std::string_view name, T value, WrongType wrongType) {
    const std::uint64_t number = numberOf(name);
    if (const Cell* cell = cellOf(number)) {
        if (cell->type != &typeOf<T>) wrongType(name);
        *valueIn<T>(*cell) = std::move(value);
        return;
    }
    Cell cell{&typeOf<T>, {}};
    if constexpr (isSmall<T>) {
        new (cell.value) T(value);
    } else {
        const T* moved = new T(std::move(value));
        std::memcpy(cell.value, &moved, sizeof moved);
    }
    numbers.push_back(number);
    cells.push_back(cell);
}

}  // namespace Quorvane
