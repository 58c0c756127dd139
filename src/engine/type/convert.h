/*
 * Converts between C++ types and Values through a specialisation of Convert for a type or family
 * of types, picked at compile time; containers, optionals and records build on the conversions of
 * what they hold. A From that fails becomes a BadValue in Value::As and LambdaTarget::Call, with
 * ConversionError's message. Calls work the same way: Callable's operator() makes Values of its
 * arguments, and CallWith turns them into C++ values, runs the function and converts its result.
 * Two scopes that live outside a conversion change its outcome: NamedObjects lets texts name
 * objects, and LenientConversions loosens what fits.
 */
#pragma once

#include <cmath>
#include <concepts>
#include <functional>
#include <limits>
#include <map>
#include <optional>
#include <tuple>

#include "engine/type/conversion_error.h"
#include "engine/type/named_objects.h"
#include "engine/type/type.h"

/// How C++ types become Values and back: Convert<T>::To(thing), and Convert<T>::From(value, thing), which returns false
/// and may leave `thing` half-written if the value doesn't fit. ConversionError knows why then.
namespace engine {

template <class T>
struct Convert;

template <class T>
concept Described = requires(TypeOf<T>& type) {
  T::Describe(type);
};

namespace detail {

template <class T>
constexpr std::string_view ClassName();

// Tries the object itself first and only then its Companion, so a component handed over where its
// scene object is wanted can still fit. Gives nullptr if the value holds no object or neither of
// the two is a T.
template <class T>
T* ObjectAs(const Value& value) {
  Object* object = value.IfObject();
  if (!object) return nullptr;
  if constexpr (std::same_as<T, Object>) {
    return object;
  } else {
    if (T* same = dynamic_cast<T*>(object)) return same;
    return dynamic_cast<T*>(object->Companion(Type::Of<T>()));
  }
}

/// What a text stands for where texts name objects, see NamedObjects.
template <class T>
std::optional<Value> Named(const Value& value) {
  // An empty optional means that no lookup applies, because no NamedObjects lives or the value
  // isn't a text, and the caller goes on with the value itself. Callers pass what was found to
  // their own From again, so a Find that answered with a text would have that looked up too.
  const NamedObjects::Find* find = NamedObjects::Current();
  const std::string* name = find ? value.If<std::string>() : nullptr;
  if (!name) return {};
  return (*find)(*name, Type::Of<std::remove_const_t<T>>());
}

/// What a function's parameter is kept in until the call.
template <class P>
struct Parameter {
  using Kept = std::remove_cvref_t<P>;
  Kept kept{};
  bool Take(const Value& value) { return Convert<Kept>::From(value, kept); }
  // A reference parameter refers to kept itself, so this Parameter has to outlive the call. What
  // the function writes through it doesn't reach the caller's Value.
  P Give() { return static_cast<P>(kept); }
};

// Objects can't be copied, so for a reference to one a pointer is kept instead. An empty value
// doesn't fit here, unlike for a T* parameter, because a reference needs an object.
template <class P>
requires(std::is_reference_v<P>&& std::derived_from<std::remove_cvref_t<P>, Object>) struct Parameter<P> {
  std::remove_cvref_t<P>* kept = nullptr;
  bool Take(const Value& value) {
    kept = ObjectAs<std::remove_cvref_t<P>>(value);
    return kept || ConversionError::Of(value, ClassName<std::remove_cvref_t<P>>());
  }
  P Give() { return *kept; }
};

/// Calls `function` with `first...` and the converted arguments. Missing arguments are empty values, surplus ones don't
/// fit.
template <class... Parameters, class F, class... First>
bool CallWith(F&& function, std::span<const Value> arguments, Value& result, First&&... first) {
  if (arguments.size() > sizeof...(Parameters)) return false;
  return [&]<size_t... I>(std::index_sequence<I...>) {
    static const Value none;
    // All arguments are converted before the function runs, so a false result means that it hasn't
    // run and the call may be tried again. The tuple lives until the result is converted, since a
    // function may return a reference to one of its arguments.
    std::tuple<Parameter<Parameters>...> kept;
    [[maybe_unused]] const auto take = [&](auto& parameter, size_t i) {
      return parameter.Take(i < arguments.size() ? arguments[i] : none) || ConversionError::InArgument(i);
    };
    if (!(take(std::get<I>(kept), I) && ...)) return false;
    const LenientConversions exactly(false);  // the function's own conversions are its own matter
    using Result = std::invoke_result_t<F, First..., Parameters...>;
    if constexpr (std::is_void_v<Result>) {
      std::invoke(function, std::forward<First>(first)..., std::get<I>(kept).Give()...);
      result = {};
    } else {
      result = Convert<std::remove_cvref_t<Result>>::To(
          std::invoke(function, std::forward<First>(first)..., std::get<I>(kept).Give()...));
    }
    return true;
  }
  (std::index_sequence_for<Parameters...>{});
}

// Reads the parameters off the type of operator(), so F needs exactly one that is no template; a
// generic lambda won't do. The two specialisations match mutable and const lambdas.
template <class F, class Signature = decltype(&F::operator())>
class LambdaTarget;

template <class F, class L, class R, class... A>
class LambdaTarget<F, R (L::*)(A...)> : public Callable::Target {
 public:
  explicit LambdaTarget(F function) : function_(std::move(function)) {}
  std::vector<Value> Call(std::span<const Value> arguments) override {
    Value result;
    if (arguments.size() > sizeof...(A)) arguments = arguments.first(sizeof...(A));  // as script functions do
    // Tries first with the conversions as they are set, then with loose ones. The function runs at
    // most once, because CallWith returns false only before calling it. The exception carries the
    // message of the second try.
    if (CallWith<A...>(function_, arguments, result)) return {result};
    const LenientConversions lenient;
    if (!CallWith<A...>(function_, arguments, result)) throw BadValue(ConversionError::Message());
    return {result};
  }

 private:
  F function_;
};

template <class F, class L, class R, class... A>
class LambdaTarget<F, R (L::*)(A...) const> : public LambdaTarget<F, R (L::*)(A...)> {
  using LambdaTarget<F, R (L::*)(A...)>::LambdaTarget;
};

}  // namespace detail

template <>
struct Convert<Value> {
  static bool From(const Value& value, Value& to) { return to = value, true; }
  static Value To(const Value& from) { return from; }
};

template <>
struct Convert<std::string> {
  static bool From(const Value& value, std::string& to);
  static Value To(const std::string& from) { return from; }
};

template <>
struct Convert<bool> {
  static bool From(const Value& value, bool& to);
  static Value To(bool from) { return from; }
};

template <>
struct Convert<const char*> {
  static Value To(const char* from) { return from; }
};

template <>
struct Convert<std::string_view> {
  static Value To(std::string_view from) { return from; }
};

namespace detail {
/// The number that a text is, where conversions are loose; else empty.
Value NumberIn(const Value& value);
bool ReadNumber(const Value& value, double& to);
bool IsOutOfRange(const Value& value, int bits, bool is_signed);  // always false
}  // namespace detail

template <std::floating_point T>
struct Convert<T> {
  static bool From(const Value& value, T& to) {
    double number = 0;
    const double* same = value.If<double>();
    if (!same && !detail::ReadNumber(value, number)) return false;
    to = static_cast<T>(same ? *same : number);
    return true;
  }
  static Value To(T from) { return static_cast<double>(from); }
};

namespace detail {
bool ReadColor(const std::string& text, Color& to);
bool IsOtherList(const Value& value, size_t length);  // than one of so many numbers; always false
}  // namespace detail

/// What is made of a few numbers. Files write it as a list of them: [x, y, z]. Colours may also be "#RRGGBB" or
/// "#RRGGBBAA".
template <class T>
concept Tuple = std::same_as<T, Vector2> || std::same_as<T, Vector3> || std::same_as<T, Vector4> ||
    std::same_as<T, Quaternion> || std::same_as<T, Color> || std::same_as<T, Rect>;

template <Tuple T>
struct Convert<T> {
  // Views the whole struct as floats in the order of its members, so a T of 12 bytes gives 3 of
  // them. This works only while a Tuple has nothing but float members.
  static std::span<float, sizeof(T) / sizeof(float)> Numbers(T& tuple) {
    return std::span<float, sizeof(T) / sizeof(float)>(reinterpret_cast<float*>(&tuple), sizeof(T) / sizeof(float));
  }

  static bool From(const Value& value, T& to) {
    if (const T* same = value.If<T>()) return to = *same, true;
    if constexpr (std::same_as<T, Color>) {
      if (const std::string* text = value.If<std::string>()) return detail::ReadColor(*text, to);
    }
    const Value::List* list = value.IfList();
    if (!list) return ConversionError::Of(value, Value(T{}).KindName());
    // The predicate of equal() does the work: it converts each item into the float at the same
    // place and stops at the first that fails, leaving the earlier ones written. A list of another
    // length, such as [1, 2] for three floats, is never equal, and IsOtherList reports it.
    return std::ranges::equal(*list, Numbers(to), Convert<float>::From) ||
           detail::IsOtherList(value, Numbers(to).size());
  }
  static Value To(const T& from) { return from; }
};

template <std::integral T>
requires(!std::same_as<T, bool>) struct Convert<T> {
  static constexpr int64_t kExact = int64_t{1} << 53;  // whole numbers up to here are all doubles

  /// Cuts off a fraction. A number out of range doesn't fit, but one of 64 bits keeps them all.
  static bool From(const Value& value, T& to) {
    if (const int64_t* integer = value.If<int64_t>()) return Take(value, *integer, to);
    if (const uint64_t* integer = value.If<uint64_t>()) return Take(value, *integer, to);
    const double* number = value.If<double>();
    if (!number) {
      const Value read = detail::NumberIn(value);
      return read.IsNone() ? ConversionError::Of(value, "number") : From(read, to);
    }
    double whole = std::trunc(*number);
    // For int8_t, digits is 7 and end is 128, so -128.9 is cut to -128 and fits, while 128
    // doesn't. The limit is a power of two because a double holds that exactly, which isn't so for
    // the largest int64_t.
    double end = std::ldexp(1.0, std::numeric_limits<T>::digits);  // one above the largest
    // Written as a negation so that NaN, for which these comparisons are false, is refused before
    // the cast, which would be undefined for it.
    if (!(whole < end && whole >= (std::is_signed_v<T> ? -end : 0.0))) return IsOutOfRange(value);
    to = static_cast<T>(whole);
    return true;
  }
  static Value To(T from) {
    // Larger numbers stay integers to keep every digit: 9007199254740993 would become
    // 9007199254740992 as a double. The std::cmp functions compare by value, whereas a plain
    // comparison would turn -kExact into a huge number for an unsigned 64-bit T.
    if (std::cmp_less_equal(from, kExact) && std::cmp_greater_equal(from, -kExact)) return static_cast<double>(from);
    return Value::Integer(from);
  }

 private:
  template <class Integer>
  static bool Take(const Value& value, Integer integer, T& to) {
    // The cast comes first, so the target is changed even when false is returned: 300 leaves 44 in
    // a uint8_t. With 64 bits every integer passes and only its bits are kept, so the largest
    // uint64_t becomes -1 in an int64_t.
    to = static_cast<T>(integer);
    return sizeof(T) == 8 || std::in_range<T>(integer) || IsOutOfRange(value);
  }
  static bool IsOutOfRange(const Value& value) {
    return detail::IsOutOfRange(value, sizeof(T) * 8, std::is_signed_v<T>);
  }
};

namespace detail {
bool HasNoConstant(const Type& type, const std::string& name);  // always false
}

/// A number, or one of the names that the enumeration's description gives.
template <class T>
requires std::is_enum_v<T>
struct Convert<T> {
  static bool From(const Value& value, T& to) {
    const Value* constant = &value;
    // A text is only looked up as a name, exactly as written, and isn't read as a number even
    // where conversions are loose. A number isn't checked against the constants, so one that fits
    // the underlying type is taken.
    if (const std::string* name = value.If<std::string>()) {
      const auto& constants = Type::Of<T>().Constants();
      auto found = std::ranges::find(constants, *name, &std::pair<std::string, Value>::first);
      if (found == constants.end()) return detail::HasNoConstant(Type::Of<T>(), *name);
      constant = &found->second;
    }
    std::underlying_type_t<T> number;
    if (!Convert<std::underlying_type_t<T>>::From(*constant, number)) return false;
    to = static_cast<T>(number);
    return true;
  }
  static Value To(T from) {
    return Convert<std::underlying_type_t<T>>::To(static_cast<std::underlying_type_t<T>>(from));
  }
};

/// A class, by its name.
template <>
struct Convert<const Type*> {
  static bool From(const Value& value, const Type*& to) {
    const std::string* name = value.If<std::string>();
    to = name ? Type::Find(*name) : nullptr;
    if (to) return true;
    return name ? ConversionError::Because("there is no class \"" + *name + '"')
                : ConversionError::Of(value, "class's name");
  }
  static Value To(const Type* from) { return from ? Value(from->Name()) : Value(); }
};

/// Several results of one function.
template <class... T>
struct Convert<std::tuple<T...>> {
  static Value To(const std::tuple<T...>& from) {
    return std::apply([](const T&... item) { return Value(Value::List{Convert<T>::To(item)...}); }, from);
  }
};

template <class T>
struct Convert<Ref<T>> {
  static bool From(const Value& value, Ref<T>& to) {
    if (auto named = detail::Named<T>(value)) return From(*named, to);
    to = detail::ObjectAs<T>(value);
    // An empty value fits and clears the reference. A value of the wrong kind clears it too, but
    // returns false.
    return to || value.IsNone() || ConversionError::Of(value, detail::ClassName<T>());
  }
  static Value To(const Ref<T>& from) { return from; }
};

template <class T>
requires std::derived_from<T, Object>
struct Convert<T*> {
  static bool From(const Value& value, T*& to) {
    if (auto named = detail::Named<T>(value)) return From(*named, to);
    to = detail::ObjectAs<std::remove_const_t<T>>(value);
    return to || value.IsNone() || ConversionError::Of(value, detail::ClassName<std::remove_const_t<T>>());
  }
  static Value To(T* from) { return const_cast<std::remove_const_t<T>*>(from); }
};

/// What a component holds by value, and what functions return by reference.
template <class T>
requires std::derived_from<T, Object>
struct Convert<T> {
  // Exists only where T has an Assign that takes a Value; other classes can be given out, but not
  // filled in place.
  static bool From(const Value& value, T& to) requires requires { to.Assign(value); }
  { return to.Assign(value); }
  static Value To(const T& from) {
    Type::Of<T>();  // from now on its description is known
    return const_cast<T*>(&from);
  }
};

template <class T>
requires std::derived_from<T, SharedObject>
struct Convert<std::shared_ptr<T>> {
  static bool From(const Value& value, std::shared_ptr<T>& to);
  static Value To(const std::shared_ptr<T>& from) { return std::static_pointer_cast<SharedObject>(from); }
};

template <>
struct Convert<Callable> {
  static bool From(const Value& value, Callable& to) {
    const Callable* function = value.If<Callable>();
    to = function ? *function : Callable();
    return function || value.IsNone() || ConversionError::Of(value, "function");
  }
  static Value To(const Callable& from) { return from ? Value(from) : Value(); }
};

template <class R, class... A>
struct Convert<std::function<R(A...)>> {
  static bool From(const Value& value, std::function<R(A...)>& to) {
    Callable function;
    if (!Convert<Callable>::From(value, function)) return false;
    to = nullptr;
    if (!function) return true;
    to = [function](A... arguments) -> R {
      Value result = function(arguments...);
      // Comes after the call, so only the result is converted loosely, not what the function does
      // meanwhile. An empty result gives R{}, for example 0 for an int, and one that doesn't fit
      // throws BadValue.
      const LenientConversions lenient;
      if constexpr (!std::is_void_v<R>) return result.IsNone() ? R{} : result.template As<R>();
    };
    return true;
  }
  static Value To(const std::function<R(A...)>& from) {
    return from ? Callable([from](A... arguments) -> R { return from(arguments...); }) : Value();
  }
};

template <>
struct Convert<Table> {
  static bool From(const Value& value, Table& to) {
    const Table* table = value.If<Table>();
    to = table ? *table : Table();
    return table || value.IsNone() || ConversionError::Of(value, "table");
  }
  static Value To(const Table& from) { return from ? Value(from) : Value(); }
};

template <class T>
struct Convert<std::vector<T>> {
  static bool From(const Value& value, std::vector<T>& to) {
    to.clear();
    bool fits = true;
    auto take = [&](const Value& item) {
      T converted{};
      // After the first misfit nothing more is converted, but default items are still added. Where
      // conversions aren't loose, [1, "x", 3] read as ints leaves 1, 0, 0 and reports place 1,
      // counted from 0.
      fits = fits && (Convert<T>::From(item, converted) || ConversionError::In(to.size()));
      to.push_back(std::move(converted));
    };
    if (const Value::List* list = value.IfList()) {
      for (const Value& item : *list) take(item);
    } else if (const Table* table = value.If<Table>()) {
      for (int i = 1; i <= table->Length(); ++i) take(table->Get(i));
    } else {
      return value.IsNone() || ConversionError::Of(value, "list");
    }
    return fits;
  }
  static Value To(const std::vector<T>& from) {
    Value::List list;
    for (const auto& item : from) list.push_back(Convert<T>::To(item));
    return list;
  }
};

template <class T>
struct Convert<std::optional<T>> {
  static bool From(const Value& value, std::optional<T>& to) {
    to.reset();
    // An empty value fits and leaves no T. Otherwise a new T is converted in place, and it stays
    // there, perhaps half-written, if the value doesn't fit.
    return value.IsNone() || Convert<T>::From(value, to.emplace());
  }
  static Value To(const std::optional<T>& from) { return from ? Convert<T>::To(*from) : Value(); }
};

template <class T>
struct Convert<std::map<std::string, T>> {
  static bool From(const Value& value, std::map<std::string, T>& to) {
    to.clear();
    bool fits = true;
    const auto take = [&](const std::string& key, const Value& item) {
      // The entry is made by to[key], so if a map holds a key twice, the later item is converted
      // over the earlier one. After a misfit no more entries are made, unlike in a vector.
      fits = fits && (Convert<T>::From(item, to[key]) || ConversionError::In(key));
    };
    if (const Value::Map* map = value.IfMap()) {
      for (const auto& [key, item] : *map) take(key, item);
    } else if (const Table* table = value.If<Table>()) {
      table->ForEach([&](const Value& key, const Value& item) {
        const std::string* name = key.If<std::string>();
        if (name)
          take(*name, item);
        else
          fits = fits && ConversionError::Of(key, "text");
      });
    } else {
      return value.IsNone() || ConversionError::Of(value, "map");
    }
    return fits;
  }
  static Value To(const std::map<std::string, T>& from) {
    Value::Map map;
    for (const auto& [key, item] : from) map.emplace_back(key, Convert<T>::To(item));
    return map;
  }
};

namespace detail {
/// Sets the fields of an object or record that a map names. An unknown name doesn't fit.
bool FillFrom(const Value::Map& map, const Type& type, void* self);
Value::Map MapOf(const Type& type, const void* self);
}  // namespace detail

/// A described record that is no Object is copied field by field, as a map.
template <class T>
requires(Described<T> && !std::derived_from<T, Object>) struct Convert<T> {
  static bool From(const Value& value, T& to) {
    const Value::Map* map = value.IfMap();
    if (map) return detail::FillFrom(*map, Type::Of<T>(), &to);
    if (const Table* table = value.If<Table>()) {
      Value::Map entries;
      table->ForEach([&](const Value& key, const Value& item) {
        // Keys that aren't texts are passed over, whereas a std::map refuses a table that has one.
        if (const std::string* name = key.If<std::string>()) entries.emplace_back(*name, item);
      });
      return detail::FillFrom(entries, Type::Of<T>(), &to);
    }
    // An empty value doesn't fit a record, unlike the containers above.
    return ConversionError::Of(value, "map");
  }
  static Value To(const T& from) { return detail::MapOf(Type::Of<T>(), &from); }
};

/// A map makes a new object, so that a template can write one out in place.
template <class T>
requires std::derived_from<T, SharedObject>
bool Convert<std::shared_ptr<T>>::From(const Value& value, std::shared_ptr<T>& to) {
  if (auto named = detail::Named<T>(value)) return From(*named, to);
  if constexpr (std::default_initializable<T>) {
    if (const Value::Map* map = value.IfMap()) {
      to = std::make_shared<T>();
      // The fields of an Object are reached from its Object address, which needn't equal that of
      // the T. The void* parameter would lose the difference, hence the cast.
      return detail::FillFrom(*map, Type::Of<T>(), static_cast<Object*>(to.get()));
    }
  }
  T* object = detail::ObjectAs<T>(value);
  // Shares ownership with those who hold the object already. It must be in a shared_ptr by now, or
  // shared_from_this throws std::bad_weak_ptr.
  to = object ? std::static_pointer_cast<T>(object->shared_from_this()) : nullptr;
  return to || value.IsNone() || ConversionError::Of(value, detail::ClassName<T>());
}

template <class T>
T Value::As() const {
  T result{};
  if (!Convert<T>::From(*this, result)) throw BadValue(ConversionError::Message());
  return result;
}

template <class T>
Value ToValue(const T& from) {
  return Convert<std::decay_t<T>>::To(from);
}

template <class F>
requires(!std::same_as<std::decay_t<F>, Callable> &&
         requires { &std::decay_t<F>::operator(); }) Callable::Callable(F function)
    : target_(std::make_shared<detail::LambdaTarget<F>>(std::move(function))) {}

template <class... Arguments>
Value Callable::operator()(Arguments&&... arguments) const {
  // One element more than there are arguments, as an array can't have zero. The last, empty Value
  // isn't passed on: two arguments make three Values and a span of two.
  const Value values[sizeof...(Arguments) + 1] = {ToValue(arguments)..., Value()};
  std::vector<Value> results = Call({values, sizeof...(Arguments)});
  return results.empty() ? Value() : std::move(results.front());
}

}  // namespace engine

#include "engine/type/type_of.h"
