/*
 * Checks that pictures survive being written as PNG and read back, that JPEG data can be read,
 * that unusable data and sizes are refused, and that scaling gives the expected colours. Picture
 * builds one small image afresh on each call, so the tests share no state. Expected values are
 * worked out by hand from the formulas that fill the pixels.
 */
#include "engine/device/Image.h"

#include "engine/core/Error.h"

#include <gtest/gtest.h>

using namespace Engine;

namespace {

// 3 by 2 pixels, all different.
Image Picture() {
    // Alpha runs from 255 down to 250, so a round trip that dropped or premultiplied it would
    // show.
    Image image(3, 2);
    for (int i = 0; i < 6; ++i)
        image.At(i % 3, i / 3) =
            Color32(static_cast<std::uint8_t>(i * 40), 10, 200, static_cast<std::uint8_t>(255 - i));
    return image;
}

TEST(ImageTest, APngRestoresTheSameImage) {
    const Bytes file = Picture().EncodePng();
    EXPECT_EQ(TextOf(file).substr(1, 3), "PNG");
    EXPECT_EQ(Image::Decode(file), Picture());
    // Four bytes make a pixel, so byte 4 is the red of the second one: 1 * 40.
    EXPECT_EQ(Picture().Data()[4], 40);
}

TEST(ImageTest, ReadsJpeg) {
    // 8 by 8 pixels of one orange.
    const Image image = Image::Decode(FromBase64(
        "/9j/4AAQSkZJRgABAQAAAQABAAD/2wCEAAMCAgMCAgMDAwMEAwMEBQgFBQQEBQoHBwYIDAoMDAsKCwsNDhIQDQ4RDgsLEBYQ"
        "ERMUFRUVDA8XGBYUGBIUFRQBAwQEBQQFCQUFCRQNCw0UFBQUFBQUFBQUFBQUFBQUFBQUFBQUFBQUFBQUFBQUFBQUFBQUFBQU"
        "FBQUFBQUFBQUFP/AABEIAAgACAMBIgACEQEDEQH/xAGiAAABBQEBAQEBAQAAAAAAAAAAAQIDBAUGBwgJCgsQAAIBAwMCBAMF"
        "BQQEAAABfQECAwAEEQUSITFBBhNRYQcicRQygZGhCCNCscEVUtHwJDNicoIJChYXGBkaJSYnKCkqNDU2Nzg5OkNERUZHSElK"
        "U1RVVldYWVpjZGVmZ2hpanN0dXZ3eHl6g4SFhoeIiYqSk5SVlpeYmZqio6Slpqeoqaqys7S1tre4ubrCw8TFxsfIycrS09TV"
        "1tfY2drh4uPk5ebn6Onq8fLz9PX29/j5+gEAAwEBAQEBAQEBAQAAAAAAAAECAwQFBgcICQoLEQACAQIEBAMEBwUEBAABAncA"
        "AQIDEQQFITEGEkFRB2FxEyIygQgUQpGhscEJIzNS8BVictEKFiQ04SXxFxgZGiYnKCkqNTY3ODk6Q0RFRkdISUpTVFVWV1hZ"
        "WmNkZWZnaGlqc3R1dnd4eXqCg4SFhoeIiYqSk5SVlpeYmZqio6Slpqeoqaqys7S1tre4ubrCw8TFxsfIycrS09TV1tfY2dri"
        "4+Tl5ufo6ery8/T19vf4+fr/2gAMAwEAAhEDEQA/AO+ooor+Gz+xT//Z"));
    ASSERT_EQ(image.Width(), 8);
    ASSERT_EQ(image.Height(), 8);
    // JPEG is lossy, hence the tolerance. It stores no alpha, so that must come out as exactly
    // 255.
    EXPECT_NEAR(image.At(3, 3).R, 255, 3);
    EXPECT_NEAR(image.At(3, 3).G, 128, 3);
    EXPECT_NEAR(image.At(3, 3).B, 0, 3);
    EXPECT_EQ(image.At(3, 3).A, 255);
}

TEST(ImageTest, RefusesWhatItCannotRead) {
    EXPECT_THROW(Image::Decode({}), FormatError);
    EXPECT_THROW(Image::Decode(BytesOf("GIF89a no picture")), FormatError);
    const Bytes file = Picture().EncodePng();
    EXPECT_THROW(Image::Decode(ByteView(file).first(file.size() / 2)), FormatError);
    // A header that claims 65536 by 65536 pixels.
    Bytes huge = file;
    // In a PNG the big-endian width starts at byte 16 and the height at byte 20, so a 1 in the
    // second byte of each adds 65536.
    huge[17] = huge[21] = 1;
    EXPECT_THROW(Image::Decode(huge), FormatError);
    EXPECT_THROW(Image(Image::LongestSide + 1, 1), ArgumentOutOfRangeError);
    EXPECT_THROW(Image(1, -1), ArgumentOutOfRangeError);
    EXPECT_THROW(Image().EncodePng(), InvalidOperationError);
}

TEST(ImageTest, ScaledCopies) {
    Image image(4, 2);
    for (int y = 0; y < 2; ++y) {
        for (int x = 0; x < 4; ++x)
            image.At(x, y) =
                Color32(static_cast<std::uint8_t>(x * 60), static_cast<std::uint8_t>(y * 100), 0);
    }
    const Image half = image.Scaled(2, 1);
    // Each new pixel is the mean of a 2 by 2 block: red (0 + 60) / 2 = 30, green (0 + 100) / 2 =
    // 50.
    EXPECT_EQ(half.At(0, 0), Color32(30, 50, 0));
    EXPECT_EQ(half.At(1, 0), Color32(150, 50, 0));
    const Image twice = image.Scaled(8, 4, Sampling::Point);
    EXPECT_EQ(twice.At(0, 0), image.At(0, 0));
    EXPECT_EQ(twice.At(7, 3), image.At(3, 1));
    // Point sampling takes one source pixel unmixed: at double size, (2, 1) falls into (1, 0).
    EXPECT_EQ(twice.At(2, 1), image.At(1, 0));
    EXPECT_EQ(image.Scaled(4, 2), image);
}

}
