// How C++ values go into a statement and how its rows come out: as one value, as a tuple, or as a plain struct
// whose fields stand in the order of the columns.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace game::db {

// Set for an enum whose values have names in saves: its number is never bound or read by mistake.
template <class Enum>
inline constexpr bool BOUND_BY_NAME = false;

template <class Type>
concept Number = (std::is_enum_v<Type> && !BOUND_BY_NAME<Type>) || std::is_arithmetic_v<Type>;

// One value to bind. It only looks at a text, which must outlive the statement's run.
class Value {
public:
    Value(std::nullopt_t) {}
    Value(const char* text) : kind(TEXT), text(text) {}
    Value(const std::string& text) : kind(TEXT), text(text) {}
    Value(std::string_view text) : kind(TEXT), text(text) {}
    template <Number Type>
    Value(Type number) {
        if constexpr (std::is_floating_point_v<Type>) {
            kind = REAL;
            real = number;
        } else {
            kind = WHOLE;
            whole = int64_t(number);
        }
    }
    template <class Type>
    Value(const std::optional<Type>& value) {
        if (value) *this = Value(*value);
    }
    void bind(sqlite3_stmt* statement, int position) const;

private:
    enum { NOTHING, WHOLE, REAL, TEXT } kind = NOTHING;
    int64_t whole = 0;
    double real = 0;
    std::string_view text;
};

bool isNull(sqlite3_stmt* statement, int column);
void get(sqlite3_stmt* statement, int column, int64_t& value);
void get(sqlite3_stmt* statement, int column, double& value);
void get(sqlite3_stmt* statement, int column, std::string& value);

template <class Type>
struct IsOptional : std::false_type {};
template <class Type>
struct IsOptional<std::optional<Type>> : std::true_type {};
template <class Type>
concept OneColumn = Number<Type> || std::is_same_v<Type, std::string> || IsOptional<Type>::value;

template <OneColumn Type>
Type column(sqlite3_stmt* statement, int number) {
    if constexpr (IsOptional<Type>::value) {
        if (isNull(statement, number)) return std::nullopt;
        return column<typename Type::value_type>(statement, number);
    } else if constexpr (std::is_same_v<Type, std::string>) {
        std::string value;
        get(statement, number, value);
        return value;
    } else if constexpr (std::is_floating_point_v<Type>) {
        double value;
        get(statement, number, value);
        return Type(value);
    } else {
        int64_t value;
        get(statement, number, value);
        return Type(value);
    }
}

// Stand for a column while a struct is being filled: they turn into whatever the field is.
struct Column {
    sqlite3_stmt* statement;
    int number;
    template <OneColumn Type>
    requires(!IsOptional<Type>::value) operator Type() const { return column<Type>(statement, number); }
};
struct OptionalColumn {
    sqlite3_stmt* statement;
    int number;
    template <class Type>
    operator std::optional<Type>() const {
        return column<std::optional<Type>>(statement, number);
    }
};

// How many fields a struct has, and which of them may be without a value.
template <class Struct, size_t... N>
constexpr bool hasFields(std::index_sequence<N...>) {
    return requires { Struct{Column{nullptr, int(N)}...}; };
}
template <class Struct, size_t Count = 40>
constexpr size_t fields() {
    if constexpr (Count == 0 || hasFields<Struct>(std::make_index_sequence<Count>()))
        return Count;
    else
        return fields<Struct, Count - 1>();
}
template <class Struct, size_t... Before>
constexpr bool isOptional(std::index_sequence<Before...>) {
    return requires { Struct{Column{nullptr, int(Before)}..., std::nullopt}; };
}

template <class Struct, size_t Field>
auto columnOf(sqlite3_stmt* statement) {
    if constexpr (isOptional<Struct>(std::make_index_sequence<Field>()))
        return OptionalColumn{statement, int(Field)};
    else
        return Column{statement, int(Field)};
}
template <class Struct, size_t... N>
Struct fill(sqlite3_stmt* statement, std::index_sequence<N...>) {
    return Struct{columnOf<Struct, N>(statement)...};
}
template <class... Types, size_t... N>
std::tuple<Types...> tuple(sqlite3_stmt* statement, std::index_sequence<N...>) {
    return {column<Types>(statement, int(N))...};
}

template <class... Types>
struct ShapeOf {
    using type = std::tuple<Types...>;
};
template <class Type>
struct ShapeOf<Type> {
    using type = Type;
};
template <class... Types>
using Shape = typename ShapeOf<Types...>::type;

template <class... Types>
Shape<Types...> read(sqlite3_stmt* statement) {
    if constexpr (sizeof...(Types) > 1) {
        return tuple<Types...>(statement, std::index_sequence_for<Types...>());
    } else if constexpr ((OneColumn<Types> && ...)) {
        return column<Types...>(statement, 0);
    } else {
        return fill<Types...>(statement, std::make_index_sequence<fields<Types...>()>());
    }
}
template <class... Types>
constexpr size_t columns() {
    if constexpr (sizeof...(Types) > 1 || (OneColumn<Types> && ...))
        return sizeof...(Types);
    else
        return fields<Types...>();
}

} // namespace game::db
