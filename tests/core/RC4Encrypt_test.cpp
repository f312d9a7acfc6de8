/*
 * Checks the RC4 cipher against known results and then with the key from GameConfig, which is read
 * once and kept until its instance is destroyed. Text is encrypted to upper-case hex and decrypted
 * back.
 */
#include "RC4Encrypt.h"

#include <gtest/gtest.h>

#include "GameConfig.h"
#include "tests/support/WritableFolder.h"

namespace {

TEST(RC4Encrypt, MatchesThePublishedCipher) {
  EXPECT_EQ(RC4Encrypt::ByteToHex(RC4Encrypt::RC4("Plaintext", "Key")), "BBF316E8D940AF0AD3");
  EXPECT_EQ(RC4Encrypt::ByteToHex(RC4Encrypt::RC4("Attack at dawn", "Secret")),
            "45A01F645FC35B383552544B9BF5");
}

TEST(RC4Encrypt, UsesTheConfiguredKey) {
  const WritableFolder folder;
  const std::string own =
      folder.put("GameConfig.txt",
                 "# keys\r\ncipher-key =  Secret \r\n\r\nweb-host=10.0.0.1:80/\nhidden-path = hid=den");
  // Makes the player's own file older than the packed one. It must win all the same, and its key
  // is taken without the spaces around it.
  std::filesystem::last_write_time(own, std::filesystem::last_write_time(own) - std::chrono::days(1));
  folder.put("packed/GameConfig.txt", "cipher-key = of a version installed since");
  eng::files::setSearchPaths({folder.path() + "packed"});
  SingleInstance<GameConfig>::destroy();
  EXPECT_EQ(RC4Encrypt::Encrypt("Attack at dawn"), "45A01F645FC35B383552544B9BF5");
  for (const char* text : {"", "x", "密码 \x7F"})
    EXPECT_EQ(RC4Encrypt::Decrypt(*RC4Encrypt::Encrypt(text)), text);
  // Odd lengths, lower case, a space and characters just beyond the digits or F are refused.
  for (const char* bad : {"4", "45a0", "4:", "G0", " 45"})
    EXPECT_EQ(RC4Encrypt::Decrypt(bad), std::nullopt) << bad;

  // The value keeps its second "=", and the slash ending the host isn't doubled.
  EXPECT_EQ(GameConfig::shared().url("a/b.php"), "http://10.0.0.1:80/hid=den/a/b.php");
  EXPECT_EQ(GameConfig::shared().url("b.php", "other"), "http://other/hid=den/b.php");

  // Without a key there is no result, rather than plain text.
  folder.put("GameConfig.txt", "");
  SingleInstance<GameConfig>::destroy();
  EXPECT_EQ(RC4Encrypt::Encrypt("secret"), std::nullopt);
  SingleInstance<GameConfig>::destroy();
  eng::files::setSearchPaths({});
}

}  // namespace
