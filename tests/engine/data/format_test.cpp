/*
 * Fills numbered items in a text and compares the result, from plain insertion and padding to
 * patterns for numbers and times. Arguments may be of different types, among them enums described
 * to the type system and Values that carry their type along. Items that can't be filled stay in
 * the text as they are, and FormatList can also name them.
 */
#include "engine/data/format.h"

#include <gtest/gtest.h>

#include "engine/data/date_time.h"
#include "engine/type/type_of.h"

using engine::Format;
using engine::Value;

namespace shop {
// Unnamed follows Pear and so has the value 5. It isn't described below, and prints as that
// number.
enum class Kind { Apple, Pear = 4, Unnamed };
void Describe(engine::TypeOf<Kind>& type) { type.Constant("Apple", Kind::Apple).Constant("Pear", Kind::Pear); }
}  // namespace shop

TEST(Format, FillsItems) {
  EXPECT_EQ(Format("{1} and {0}, again {1}", "a", std::string("b")), "b and a, again b");
  // A positive width pads on the left, a negative one on the right, and a text longer than its
  // width isn't cut.
  EXPECT_EQ(Format("[{0,5}|{0,-5}|{1,3}]", 12, "größer"), "[   12|12   |größer]");
  EXPECT_EQ(Format("{{{0}}}", 7), "{7}");
}

TEST(Format, LeavesWhatItCantFill) {
  // Without arguments the text stays untouched; even the doubled brace isn't reduced to one.
  EXPECT_EQ(Format("100% {0} {{"), "100% {0} {{");
  EXPECT_EQ(Format("{0} {1} {x} {0", 1), "1 {1} {x} {0");
  EXPECT_EQ(Format("} {\"id\":1} {", 1), "} {\"id\":1} {");
  // A width too large for an int makes the item unreadable, so it stays as text, like the one that
  // is never closed.
  EXPECT_EQ(Format("{0,99999999999} {0:", 1), "{0,99999999999} {0:");

  std::string problem;
  const engine::FormatArgument arguments[] = {1};
  engine::FormatList("{0}", arguments, &problem);
  // A fully filled text leaves the problem empty; the next call names the item whose index has no
  // argument.
  EXPECT_EQ(problem, "");
  engine::FormatList("{0} {3}", arguments, &problem);
  EXPECT_EQ(problem, "can't be filled: {3}");
}

TEST(Format, PrintsEveryKind) {
  EXPECT_EQ(Format("{0} {1}", true, false), "True False");
  EXPECT_EQ(Format("{0} {1}", INT64_MIN, UINT64_MAX), "-9223372036854775808 18446744073709551615");
  // A float prints with the fewest digits that identify it as a float; widened to double first,
  // 0.1f would show digits behind the 0.1.
  EXPECT_EQ(Format("{0} {1} {2}", 0.1f, 0.1, 1.0f / 3), "0.1 0.1 0.33333334");
  EXPECT_EQ(Format("{0} {1} {2} {3}", 100000.0, 1e20, 1.5e-7, -0.0), "100000 1E+20 1.5E-07 0");
  EXPECT_EQ(Format("{0} {1}", NAN, -INFINITY), "NaN -Infinity");
  EXPECT_EQ(Format("{0} {1} {2}", shop::Kind::Pear, shop::Kind::Apple, shop::Kind::Unnamed), "Pear Apple 5");
  EXPECT_EQ(Format("{0}|{1}|{2:00}|{3}|{4}", Value("text"), Value(), Value(5), Value::Integer(1ll << 60), Value(true)),
            "text||05|1152921504606846976|True");
}

// Halves are rounded away from zero, by the decimal digits one reads: the double 2.675 is really
// slightly less, yet gives 2.68. A number that rounds to zero loses its minus, as with -0.001, and
// a carry may add a digit, as from 99.999 to 100.00.
TEST(Format, FormatsNumbers) {
  struct {
    const char* format;
    double number;
    const char* want;
  } rows[] = {
      {"0.00", 1.5, "1.50"},
      {"0.00", 2.675, "2.68"},
      {"0.00", 0.005, "0.01"},
      {"0.00", -0.001, "0.00"},
      {"0.00", 99.999, "100.00"},
      {"0.00", 1e-9, "0.00"},
      {"0", 0.5, "1"},
      {"0", 1234567, "1234567"},
      {"00", 7, "07"},
      {"00", -7, "-07"},
      {"00", 123, "123"},
      {"0.0#", 1.25, "1.25"},
      {"0.0#", 1, "1.0"},
      {"#", 0, ""},
      {"#,##0", 1234567, "1,234,567"},
      {"0%", 0.256, "26%"},
      {"+0.0 m", 3, "+3.0 m"},
      {"D3", 7, "007"},
      {"F", 3.14159, "3.14"},
      {"F0", 2.5, "3"},
      {"N0", 999999.5, "1,000,000"},
      {"N0", 123, "123"},
      {"P0", 0.5, "50 %"},
      {"G", 0.25, "0.25"},
  };
  for (const auto& row : rows) {
    EXPECT_EQ(Format(std::string("{0:") + row.format + "}", row.number), row.want) << row.format << " " << row.number;
  }
  // The integer keeps all its 19 digits, which a detour through double would round.
  EXPECT_EQ(Format("{0:0.00} {1:N0}", 0.125f, INT64_MAX), "0.13 9,223,372,036,854,775,807");
  // The letter's case decides that of the digits, and the number behind it the least width: 10 is
  // 0A with X2 but A with X.
  EXPECT_EQ(Format("{0:X2}{1:X2}{2:x}{0:X}", 10, uint8_t{255}, Value(171)), "0AFFabA");
}

TEST(Format, FormatsTimes) {
  const auto time = *engine::DateTime::Of(2024, 2, 9, 15, 4, 5) + std::chrono::microseconds(123450);
  EXPECT_EQ(Format("{0}", time), "2024-02-09 15:04:05");
  // The fraction is .12345, and ffff cuts it to .1234 where rounding would give .1235.
  EXPECT_EQ(Format("{0:yyyy-MM-dd HH:mm:ss.ffff}", time), "2024-02-09 15:04:05.1234");
  // mm means minutes even where a month would be expected, hence 04 after the year, and hh counts
  // to 12, so 15 becomes 03.
  EXPECT_EQ(Format("{0:yyyymmddhhmmss} {0:d/M/yy H:m}", time), "20240409030405 9/2/24 15:4");
  EXPECT_EQ(Format("{0:HH:mm:ss}", engine::DateTime() + std::chrono::seconds(3661)), "01:01:01");
}
