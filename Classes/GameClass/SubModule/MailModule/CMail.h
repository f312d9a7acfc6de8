#pragma once

#include <string>
#include <vector>

/// The two mailboxes.
enum MailType { SystemMessages = 0, PlayerMail = 1 };

/// A letter of a player, or a message of the system. The server writes a message as raw fields with commas
/// between them; `FormatMessage` makes them readable.
struct CMail {
  static constexpr size_t kLongestTitle = 127;  // bytes

  int id = 0;  ///< newer mails have higher ones
  int senderId = 0;
  std::string title = {}, content = {};
  MailType type = PlayerMail;
  int messageType = 0;  ///< a `MessageType`; 0 for a letter
  bool read = false;
  std::string extraText = {};  ///< when it was sent
  int attachmentId = 0, attachmentCount = 0;
  bool claimed = false;
  /// What a message about a battle or a scout tells besides its text.
  std::vector<std::string> reportFields = {};

  bool HasAttachment() const { return attachmentId > 0 && attachmentCount > 0; }
  bool HasGift() const { return HasAttachment() && !claimed; }
  bool operator==(const CMail&) const = default;
};

/// One that the player writes.
struct Letter {
  int receiver = 0;  ///< 0: nobody yet
  std::string subject = {}, content = {};
  bool operator==(const Letter&) const = default;
};
