/*
 * Walks JSON with simdjson's on-demand parser, guided by type tables, and stores each value at its
 * field's offset in raw record memory. The readInto functions open a text and hand its object or
 * array to a Reader, whose read overloads call one another for nested records and lists. readBlock
 * takes the same path with a list type that fills one single allocation. A broken text ends the
 * whole read with an exception, while values that do not fit their fields are counted and logged
 * together when the Reader goes. Writing walks the same tables through a JsonWriter.
 */
#include "toolkit/RecordMapper.h"

#include "engine/JsonWriter.h"
#include "engine/Log.h"
#include "toolkit/Log.h"

#include <simdjson.h>

#include <limits>

namespace Vel::detail {

namespace {

using namespace simdjson;

struct Memory {
    ondemand::parser parser;
    std::string text; // with the room behind it that the parser needs
};

// Null while a Reader holds it, and outside the life of a ReadingManyTexts. Each thread has its
// own.
thread_local std::unique_ptr<Memory> spare;
thread_local int manyTexts = 0;

// Reads one text, and counts what did not fit.
class Reader {
public:
    // A record may read a text of its own while it completes itself: that reader finds no spare parser.
    explicit Reader(std::string_view json) : memory_(spare ? std::move(spare) : std::make_unique<Memory>()) {
        // Reserving first lets the assignment keep the room behind the text: simdjson may read up
        // to SIMDJSON_PADDING bytes past its end.
        memory_->text.reserve(json.size() + SIMDJSON_PADDING);
        memory_->text = json;
    }
    ~Reader() {
        // With nested readers the outer one ends last, and its memory replaces what the inner one
        // left here.
        if (manyTexts > 0) spare = std::move(memory_);
        if (misfits_ > 0)
            C::LOG_E(std::to_string(misfits_) + " values do not fit their fields, first " + firstMisfit_);
    }

    ondemand::document open() { return memory_->parser.iterate(padded_string_view(memory_->text)); }

    void read(ondemand::object object, const RecordType& type, char* record) {
        size_t expected = 0; // keys mostly come in the order of the fields
        for (auto each : object) {
            if (each.error()) throw simdjson_error(each.error());
            // By reference: a copy right after the write has the processor wait, which took a third of all time.
            ondemand::field&& member = std::move(each).value_unsafe();
            // An unknown key leaves expected as it is, so the keys after it still match at the
            // first try.
            const Field* field = find(type, member.key(), expected);
            if (!field) continue;
            expected = field - type.fields.data() + 1;
            if (!read(member.value(), field->type, record + field->offset)) misfit(field->name);
        }
        // Runs once all keys of this object are read, so a nested record completes itself before
        // the one that holds it.
        if (!type.afterRead) return;
        try {
            type.afterRead(record);
        } catch (const simdjson_error& error) { // a text in the record is broken, not the one it stands in
            // The change of type matters to the list overload below: it passes a simdjson_error
            // on, which would end the whole text, but drops just the one element for other
            // exceptions.
            throw std::runtime_error(error.what());
        }
    }

    void read(ondemand::array array, const ListType& type, void* list) {
        type.clear(list);
        for (auto element : array) {
            // The element is made first and read in place, so one that fails has to be taken off
            // again by dropLast. A null element counts as taken and stays as it was made.
            void* const added = type.append(list);
            bool taken = false;
            try {
                taken = read(element.value(), type.element, static_cast<char*>(added));
            } catch (const simdjson_error&) {
                throw; // the text itself is broken
            } catch (...) {
                // Has to come before dropLast, since the id is read from the element that is about
                // to go.
                engine::logCaught("record " + idOf(type.element, static_cast<char*>(added)));
            }
            if (!taken) type.dropLast(list);
        }
    }

private:
    // For the log; empty for what has none.
    static std::string idOf(const FieldType& type, const char* record) {
        if (type.kind == FieldKind::Record)
            for (const Field& field : type.record->fields)
                if (field.name == "id" && field.type.kind == FieldKind::Text)
                    return *reinterpret_cast<const std::string*>(record + field.offset);
        return {};
    }

    static const Field* find(const RecordType& type, ondemand::raw_json_string key, size_t expected) {
        // The raw key begins behind its opening quote, and the closing quote and what follows it
        // can be read as well, so looking at two characters is within the text even for an empty
        // key.
        if (std::string_view(key.raw(), 2) == "__")
            key = ondemand::raw_json_string(reinterpret_cast<const uint8_t*>(key.raw() + 2));
        const size_t count = type.fields.size();
        for (size_t i = 0; i < count; ++i) {
            // Starts at the expected field and wraps round: with 5 fields and 3 expected, the
            // order is 3, 4, 0, 1, 2. An expected index equal to the count starts at 0.
            const size_t at = expected + i < count ? expected + i : expected + i - count;
            // Compares with the raw text, so a key spelled with escapes finds no field.
            if (key.unsafe_is_equal(type.fields[at].name)) return &type.fields[at];
        }
        return nullptr;
    }

    void misfit(std::string_view name) {
        // Keeps just the first name, as the log line gives the total and one example.
        if (misfits_++ == 0) firstMisfit_ = name;
    }

    // False when the value does not fit, and then the field is as it was.
    bool read(ondemand::value& value, const FieldType& type, char* field) {
        switch (type.kind) {
        case FieldKind::Bool: return readBool(value, *reinterpret_cast<bool*>(field));
        case FieldKind::Int8: return readInteger<int8_t>(value, field);
        case FieldKind::Int16: return readInteger<int16_t>(value, field);
        case FieldKind::Int32: return readInteger<int32_t>(value, field);
        case FieldKind::Int64: return readInteger<int64_t>(value, field);
        case FieldKind::UInt8: return readInteger<uint8_t>(value, field);
        case FieldKind::UInt16: return readInteger<uint16_t>(value, field);
        case FieldKind::UInt32: return readInteger<uint32_t>(value, field);
        case FieldKind::UInt64: return readInteger<uint64_t>(value, field);
        case FieldKind::Float: return readFloat<float>(value, field);
        case FieldKind::Double: return readFloat<double>(value, field);
        case FieldKind::Text: return readText(value, *reinterpret_cast<std::string*>(field));
        case FieldKind::Record: {
            ondemand::object object;
            // get returns an error code, so this is the way for anything but an object. Null
            // passes as fitting and leaves the record as it was made; other kinds are misfits.
            // Lists below do the same.
            if (value.get(object)) return value.is_null();
            read(object, *type.record, field);
            return true;
        }
        case FieldKind::List: {
            ondemand::array array;
            if (value.get(array)) return value.is_null();
            read(array, *type.list, field);
            return true;
        }
        }
        return false;
    }

    template <class Integer>
    static bool readInteger(ondemand::value& value, char* field) {
        int64_t number;
        // Whole numbers are taken directly and stay exact; just what fails here goes through a
        // double, which is exact for whole numbers up to 2^53.
        if (value.get(number)) {
            if (value.is_null()) return true;
            const auto other = readOtherNumber(value);
            // The bound lies just below 2^63, beyond which the cast to int64_t would be undefined.
            // Written as a negation, the test turns NaN away as well.
            if (!other || !(std::abs(*other) < 9.2e18)) return false;
            // Cuts the fraction off: 2.7 becomes 2.
            number = int64_t(*other);
        }
        // Checked before the field is written, so 200 for an Int8 or -1 for an unsigned field
        // leaves the old value in place.
        if (!std::in_range<Integer>(number)) return false;
        *reinterpret_cast<Integer*>(field) = Integer(number);
        return true;
    }

    template <class Float>
    static bool readFloat(ondemand::value& value, char* field) {
        double number;
        if (value.get(number)) {
            if (value.is_null()) return true;
            const auto other = readOtherNumber(value);
            if (!other) return false;
            number = *other;
        }
        *reinterpret_cast<Float*>(field) = Float(number);
        return true;
    }

    // A number that stands as a text, a flag or with a point.
    static std::optional<double> readOtherNumber(ondemand::value& value) {
        double number;
        // The kinds are tried in turn, and a failed get leaves the value free for the next one. A
        // flag counts as 1 or 0.
        if (!value.get(number)) return number;
        bool flag;
        if (!value.get(flag)) return flag;
        std::string_view text;
        if (value.get(text)) return std::nullopt;
        return engine::parseNumber<double>(text);
    }

    static bool readBool(ondemand::value& value, bool& field) {
        if (!value.get(field)) return true;
        if (value.is_null()) return true;
        std::string_view text;
        double number;
        // Numbers are taken more freely than texts: the number 2 gives true, while "2" as a text
        // is a misfit.
        if (!value.get(number)) {
            field = number != 0;
        } else if (!value.get(text)) {
            if (engine::sameIgnoringCase(text, "true") || text == "1")
                field = true;
            else if (engine::sameIgnoringCase(text, "false") || text == "0")
                field = false;
            else
                return false;
        } else {
            return false;
        }
        return true;
    }

    static bool readText(ondemand::value& value, std::string& field) {
        // A quote inside a text is escaped with a backslash, so two quotes in a row at the start
        // can only be the empty text.
        if (value.raw_json_token().starts_with(R"("")")) { // very common, and nothing to unescape
            field.clear();
            return true;
        }
        std::string_view text;
        const error_code error = value.get(text);
        if (!error) {
            field = text;
            return true;
        }
        // INCORRECT_TYPE merely says that the value is no text. Any other error, such as a bad
        // escape, means broken JSON and ends the whole read.
        if (error != INCORRECT_TYPE) throw simdjson_error(error);
        if (value.is_null()) return true;
        if (value.type().value() != ondemand::json_type::number) return false;
        // Takes the number as it is spelled, so 1.50 stays "1.50". The raw token can carry white
        // space behind the number, hence the trim.
        field = engine::trim(value.raw_json_token());
        return true;
    }

    std::unique_ptr<Memory> memory_;
    int misfits_ = 0;
    std::string firstMisfit_;
};

// Declared ahead because records and fields write one another in turn.
void write(engine::JsonWriter& json, const FieldType& type, const char* field);

void write(engine::JsonWriter& json, const RecordType& type, const char* record) {
    json.openObject();
    for (const Field& field : type.fields) {
        json.key(field.name);
        write(json, field.type, record + field.offset);
    }
    json.closeObject();
}

void write(engine::JsonWriter& json, const FieldType& type, const char* field) {
    // The argument serves only to name the type; the value itself is read from field.
    const auto as = [&]<class T>(T) { json.value(*reinterpret_cast<const T*>(field)); };
    switch (type.kind) {
    case FieldKind::Bool: return as(bool());
    case FieldKind::Int8: return as(int8_t());
    case FieldKind::Int16: return as(int16_t());
    case FieldKind::Int32: return as(int32_t());
    case FieldKind::Int64: return as(int64_t());
    case FieldKind::UInt8: return as(uint8_t());
    case FieldKind::UInt16: return as(uint16_t());
    case FieldKind::UInt32: return as(uint32_t());
    case FieldKind::UInt64: return as(uint64_t());
    case FieldKind::Float: return as(float());
    case FieldKind::Double: return as(double());
    case FieldKind::Text: return as(std::string());
    case FieldKind::Record: return write(json, *type.record, field);
    case FieldKind::List:
        json.openArray();
        for (size_t i = 0; i < type.list->size(field); ++i)
            write(json, type.list->element, static_cast<const char*>(type.list->at(field, i)));
        json.closeArray();
    }
}

void expectEnd(ondemand::document& document) {
    // current_location gives an error once the text is used up, so success here means that
    // something still follows the object. The on-demand parser does not look there by itself.
    if (!document.current_location().error()) throw simdjson_error(TRAILING_CONTENT);
}

} // namespace

bool readInto(std::string_view json, const RecordType& type, void* record) {
    Reader reader(json);
    ondemand::document document = reader.open();
    // A text that is just null leaves the record untouched.
    if (document.is_null()) return false;
    reader.read(document.get_object(), type, static_cast<char*>(record));
    expectEnd(document);
    return true;
}

bool readInto(std::string_view json, std::string_view member, const ListType& type, void* list) {
    Reader reader(json);
    ondemand::document document = reader.open();
    if (document.is_null()) return false;
    bool found = false;
    for (auto each : document.get_object()) {
        // Goes on after a match, so if the key comes twice, the later rows replace the earlier
        // ones. A null under the key counts as missing.
        if (each.unescaped_key().value() != member) continue;
        ondemand::value value = each.value();
        if (value.is_null()) continue;
        ondemand::array rows = value.get_array();
        // For readBlock this call is a must, as Filling::append does not grow its memory. Counting
        // rewinds the array, so it can still be read afterwards.
        type.reserve(list, rows.count_elements()); // moving large rows costs more than counting them
        reader.read(rows, type, list);
        found = true;
    }
    expectEnd(document);
    return found;
}

namespace {

// A block that is being filled. Its room is counted beforehand.
struct Filling {
    const size_t size;
    void (*const make)(void*);
    void (*const destroy)(void*);
    std::unique_ptr<char[]> memory;
    size_t count = 0;

    explicit Filling(const RecordType& type) : size(type.size), make(type.make), destroy(type.destroy) {}
    ~Filling() { clear(); }

    void* at(size_t index) const { return &memory[index * size]; }
    void* append() {
        // The count rises only after make has returned, so a constructor that throws leaves
        // nothing half made for clear to destroy.
        make(at(count));
        return at(count++);
    }
    void dropLast() { destroy(at(--count)); }
    void clear() {
        for (size_t i = 0; i < count; ++i) destroy(at(i));
        count = 0;
    }
    void reserve(size_t room) {
        // The records must be destroyed while their memory still exists.
        clear();
        // Memory from new char[] suits types of ordinary alignment, so a record must not ask for
        // more with alignas.
        memory.reset(new char[room * size]);
    }
};

} // namespace

std::optional<RecordBlock> readBlock(std::string_view json, std::string_view member, const RecordType& type) {
    // The size and at entries stay null: they are used for writing only, and this list is just
    // read into.
    const ListType list{{FieldKind::Record, &type},
        [](void* block) { static_cast<Filling*>(block)->clear(); },
        [](void* block, size_t room) { static_cast<Filling*>(block)->reserve(room); },
        [](void* block) { return static_cast<Filling*>(block)->append(); },
        [](void* block) { static_cast<Filling*>(block)->dropLast(); }};
    const auto block = std::make_shared<Filling>(type);
    if (!readInto(json, member, list, block.get())) return std::nullopt;
    // The pointer shows the first record but shares ownership of the whole Filling, so the records
    // live until the last copy of it goes, and are then destroyed by ~Filling.
    return RecordBlock{{block, block->memory.get()}, block->count};
}

std::string write(const RecordType& type, const void* record) {
    engine::JsonWriter json;
    write(json, type, static_cast<const char*>(record));
    return json.take();
}

} // namespace Vel::detail

namespace Vel {

ReadingManyTexts::ReadingManyTexts() {
    ++detail::manyTexts;
}
ReadingManyTexts::~ReadingManyTexts() {
    // Lives may overlap or nest; the last one to end frees the spare memory.
    if (--detail::manyTexts == 0) detail::spare.reset();
}

} // namespace Vel
