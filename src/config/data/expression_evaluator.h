#pragma once

#include <string_view>

namespace pelm {

/// Tells whether a text may be a formula of numbers and lower-case names: "3.5*x^2". Only its characters count, not
/// their order, and there are no brackets.
class ExpressionEvaluator {
 public:
  static bool IsOperator(char character) {
    return std::string_view("+-*/%^").find(character) != std::string_view::npos;
  }
  static bool IsExpression(std::string_view text);
};

}  // namespace pelm
