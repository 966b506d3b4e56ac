/*
 * Turns the text form of a curve into numbers and back, and works out its value at a moment.
 * Reading picks the kind by the first sign it finds, a colon before a tilde, and evaluating relies
 * on what reading has checked: at least one key, and times that never fall.
 */
#include "engine/motion/curve.h"

namespace engine {

// Fills a curve of its own and moves it out at the very end, so that a failed read leaves `out` as
// it was.
bool Curve::read(std::string_view text, Curve& out) {
  Curve made;
  text = trim(text);
  if (text.find(':') != text.npos) {
    made.kind_ = Keys;
    for (auto word : words(text)) {
      std::size_t colon = word.find(':');
      if (colon == word.npos) return false;
      Key key;
      // The letter has to go before the number is read: ".2:-74o" becomes time 0.2, value -74,
      // ease 'o'.
      if (std::string_view("oilbs").find(word.back()) != std::string_view::npos) {
        key.ease = word.back();
        word.remove_suffix(1);
      }
      if (!readNumber(word.substr(0, colon), key.time) || !readNumber(word.substr(colon + 1), key.value)) return false;
      // Equal times are allowed and make a jump: with "0:0 1:1 1:5" the value is 1 at second 1 and
      // 5 right after it.
      if (!made.keys_.empty() && key.time < made.keys_.back().time) return false;
      made.keys_.push_back(key);
    }
  } else if (std::size_t wave = text.find('~'); wave != text.npos) {
    made.kind_ = Wave;
    // Without a base before the tilde it stays 0, which is why write() may leave a 0 out.
    if (wave > 0 && !readNumber(text.substr(0, wave), made.base_)) return false;
    text.remove_prefix(wave + 1);
    if (!text.empty() && text[0] == '|') {
      made.kind_ = Hops;
      text.remove_prefix(1);
    }
    float* parts[] = {&made.amplitude_, &made.cycles_, &made.phase_};
    auto numbers = split(text, ',');
    if (numbers.size() > 3) return false;
    for (std::size_t i = 0; i < numbers.size(); i++)
      if (!readNumber(numbers[i], *parts[i])) return false;
  } else {
    made.kind_ = Constant;
    if (!readNumber(text, made.base_)) return false;
  }
  out = std::move(made);
  return true;
}

std::string Curve::write() const {
  switch (kind_) {
    case None: return {};
    case Constant: return numberText(base_);
    case Wave:
    case Hops:
      return (base_ != 0 ? numberText(base_) : "") + (kind_ == Hops ? "~|" : "~") + numberText(amplitude_) + "," +
             numberText(cycles_) + "," + numberText(phase_);
    case Keys: break;
  }
  std::string text;
  for (auto& key : keys_) {
    if (!text.empty()) text += ' ';
    text += numberText(key.time) + ":" + numberText(key.value);
    if (key.ease) text += key.ease;
  }
  return text;
}

float Curve::at(float seconds, float length) const {
  switch (kind_) {
    case None:
    case Constant: return base_;
    case Wave:
    case Hops: {
      // Without a length only the phase counts. Taking the whole turns off keeps the sine's
      // argument small. "1~0.06,2,0.25" begins at a quarter turn, thus at 1.06.
      float turns = (length > 0 ? cycles_ * seconds / length : 0) + phase_;
      float sine = std::sin(2 * 3.14159265f * (turns - std::floor(turns)));
      return base_ + amplitude_ * (kind_ == Hops ? std::abs(sine) : sine);
    }
    case Keys: break;
  }
  if (seconds <= keys_.front().time) return keys_.front().value;
  for (std::size_t i = 1; i < keys_.size(); i++) {
    const Key &from = keys_[i - 1], &to = keys_[i];
    if (seconds > to.time) continue;
    // Never divides by zero: whoever gets here is later than `from` and not later than `to`, so
    // their times differ.
    float u = (seconds - from.time) / (to.time - from.time), w = u - 1;
    // The ease is that of the key being reached. From "0:0" to ".2:-74o", second 0.1 gives u =
    // 0.5, w = -0.5, eased 0.75 and so -55.5.
    switch (to.ease) {
      case 'o': u = 1 - w * w; break;
      case 'i': u = u * u; break;
      case 'l': break;
      case 'b': u = 1 + w * w * (2.9f * w + 1.9f); break;
      case 's': u = u < 1 ? 0 : 1; break;
      default: u = u * u * (3 - 2 * u);
    }
    return from.value + (to.value - from.value) * u;
  }
  return keys_.back().value;
}

}  // namespace engine
