#pragma once

#include <concepts>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <variant>

namespace engine {

class DateTime;
class Type;
class Value;
template <class T>
class TypeOf;

/// Something that Format can print. It only looks at what it was made from.
class FormatArgument {
 public:
  FormatArgument(std::string_view text) : content_(text) {}
  FormatArgument(const std::string& text) : content_(std::string_view(text)) {}
  FormatArgument(const char* text) : content_(std::string_view(text ? text : "")) {}
  template <std::integral T>
  FormatArgument(T number) {
    if constexpr (std::same_as<T, bool>)
      content_ = std::string_view(number ? "True" : "False");
    else if constexpr (std::is_signed_v<T>)
      content_ = int64_t{number};
    else
      content_ = uint64_t{number};
  }
  FormatArgument(float number) : content_(number) {}
  FormatArgument(double number) : content_(number) {}
  FormatArgument(const DateTime& time) : content_(&time) {}
  FormatArgument(const Value& value);

  /// Printed by the name that the enumeration's description gives, else as a number.
  template <class E>
  requires std::is_enum_v<E> FormatArgument(E constant) : FormatArgument(static_cast<int64_t>(constant)) {
    static_assert(
        requires { sizeof(TypeOf<E>); }, "Include engine/type/type_of.h to print an enumeration");
    using Described = std::conditional_t<sizeof(E) != 0, Type, void>;  // not looked into before E is known
    NameConstant(Described::template Of<E>());
  }

  std::string ToText(std::string_view format) const;

 private:
  void NameConstant(const Type& enumeration);

  std::variant<std::string_view, int64_t, uint64_t, float, double, const DateTime*, const Value*> content_;
};

/// Fills the items of a text: Format("{0:0.00} of {1}", 1.5, "2") is "1.50 of 2".
///
/// An item is the number of an argument, then perhaps "," and a width (negative: to the left), then perhaps ":" and a
/// format: "0.00", "00", "#,#", "0%", D2, F2, N0, P0, X2 for numbers, "yyyy-MM-dd" and the like for a DateTime.
/// "{{" and "}}" stand for single braces. Without arguments the text stays as it is, and so does an item that can't be
/// filled.
std::string FormatList(std::string_view text, std::span<const FormatArgument> arguments,
                       std::string* problem = nullptr);

template <class... Arguments>
std::string Format(std::string_view text, const Arguments&... arguments) {
  if constexpr (sizeof...(Arguments) == 0) {
    return std::string(text);
  } else {
    const FormatArgument list[] = {arguments...};
    return FormatList(text, list);
  }
}

}  // namespace engine
