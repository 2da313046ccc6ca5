/*
 * Drives the chat as a player would, with scripted typing, Enter and clicks. The tests cover what
 * happens to unsent text, where the back arrow leads, how the name dialog deals with somebody who
 * is still typing, and whether reused message rows look like new ones. A message from a player
 * without a name opens the name dialog, so tests that are not about it set a name first or use
 * private chats.
 */
namespace Vantorix.Tests;

public class ChatTests : GameTest
{
    readonly ScriptedInput hand = new();

    /// <summary>
    /// Set before any test opens a popup, so that all typing comes from this script.
    /// </summary>
    public ChatTests() => Input.Source = hand;

    /// <summary>Types a text letter by letter, and presses Enter.</summary>
    void Write(string text)
    {
        foreach (char letter in text)
            hand.Type(letter.ToString());
        hand.PressKey(Key.Enter);
        hand.RunSteps();
    }

    /// <summary>A message that follows the last one too quickly is refused for a moment.</summary>
    [Fact]
    public void Chat_message_sent_too_soon_stays_in_the_input_field_and_goes_with_the_next_Enter()
    {
        // Without a name, the first Enter would open the name dialog instead of sending.
        ProgressStore.SetPlayerName("Anna");
        ChatPopup.Show(ChatTab.World);
        Run(1);
        ChatChannelView talk = GameObject.FindFirst<ChatChannelView>()!;
        List<string> said = [];
        bool isTooSoon = false;
        // Replaces the sending of the world chat by a function that records the text. Returning
        // false stands for a refusal, after which the view has to keep the text in its field.
        talk.Initialise(
            text =>
            {
                if (!isTooSoon)
                    said.Add(text);
                return !isTooSoon;
            },
            100,
            null
        );

        talk.Input.Focus();
        Write("Hello");
        isTooSoon = true;
        Write("One more");
        isTooSoon = false;
        // The refused "One more" is still in the field, so the question mark is added to it and
        // both go out as one message.
        Write("?");
        Assert.Equal(["Hello", "One more?"], said);
    }

    [Fact]
    public void Unsent_chat_text_is_kept_separately_for_each_friend()
    {
        PlayerInfo anna = new("anna", "Anna", 0);
        PlayerInfo bert = new("bert", "Bert", 0);
        ChatPopup.ShowPrivateChat(anna);
        ChatPopup chat = ChatPopup.Instance;
        // Both friends share this one field, so changing the friend has to store one draft and
        // bring back the other.
        InputField line = chat.PrivatePage.ChatView.Input;
        line.Value = "Dear Anna";
        chat.OpenPrivateChat(bert);
        Assert.Equal("", line.Value);
        chat.OpenPrivateChat(anna);
        Assert.Equal("Dear Anna", line.Value);

        // Closes the popup completely, to show that the draft outlives it and is not just kept in
        // the field.
        chat.Hide();
        Run(1);
        ChatPopup.ShowPrivateChat(anna);
        Assert.Equal("Dear Anna", ChatPopup.Instance.PrivatePage.ChatView.Input.Value);
    }

    /// <summary>The arrow must do the same as the back key.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Back_arrow_of_a_private_chat_returns_to_where_the_chat_was_opened(bool fromCard)
    {
        PlayerInfo anna = new("anna", "Anna", 0);
        // The chat is opened either with the write button of a player card or directly.
        if (fromCard)
        {
            PlayerCardPopup.Instance.Show(
                new PlayerProfile { Id = anna.Id, Name = anna.Name },
                null,
                isOwnCard: false,
                "",
                ""
            );
            Run(1);
            PlayerCardPopup.Instance.WriteButton.Click();
        }
        else
        {
            ChatPopup.ShowPrivateChat(anna);
        }
        Run(1);
        ChatPopup.Instance.PrivatePage.ClickBack();
        Run(1);
        // Coming from the card, the arrow closes the chat and shows the card again. Opened
        // directly, the chat stays open and there is no card.
        Assert.Equal((fromCard, !fromCard), (PlayerCardPopup.HasInstance, ChatPopup.IsOpen));
    }

    [Fact]
    public void Chat_text_that_is_typed_on_does_not_become_the_name_in_the_name_dialog()
    {
        ChatPopup.Show(ChatTab.World);
        Run(1);
        Write("Hello");
        // The first Enter has opened the dialog, but the player types on without a pause. That
        // text and its Enter must not be taken as a name, so the dialog is still there. After a
        // wait of 1, "Anna" is accepted.
        Write("How are you?");
        Assert.True(PlayerNamePopup.HasInstance);
        Run(1);
        Write("Anna");
        Assert.Equal("Anna", ProgressStore.GetPlayerName(""));
    }

    /// <summary>
    /// A player who was typing needs a moment to notice the dialog. One who has pressed a button can type at once.
    /// </summary>
    [Theory]
    [InlineData("Hello", 1)]
    [InlineData("", 0.1f)]
    public void Name_dialog_takes_the_name_and_keeps_the_chat_text_that_was_begun(string begun, float reads)
    {
        ChatPopup.Show(ChatTab.World);
        Run(1);
        hand.Type(begun);
        hand.RunSteps();
        // Remembered before the dialog takes the focus, so that the begun text can be checked
        // afterwards.
        InputField line = InputField.Focused!;
        PlayerNamePopup.EnsureName(static () => { });
        // After typed text the dialog gets a wait of 1 before the name is entered, with an empty
        // field only 0.1. In both cases the whole name must arrive.
        Run(reads);
        hand.Type("Anna");
        hand.PressKey(Key.Enter);
        hand.RunSteps();
        Assert.Equal(("Anna", begun), (ProgressStore.GetPlayerName(""), line.Value));
    }

    /// <summary>A chat reuses the rows of messages that it no longer shows.</summary>
    [Fact]
    public void Reused_chat_row_looks_like_a_new_one()
    {
        Transform list = new GameObject("List").Add<Canvas>().Transform;
        // The messages differ in what could leave traces in a row: text or emoticon, short or
        // long, another sender or the player, delivered or not.
        ChatMessage[] messages =
        [
            Say("anna", "Hello"),
            Say("anna", EmoticonTexts.All[0]),
            Say(PlayerSession.PlayerId, "I have not seen you here for quite a long time. Where have you been?"),
            Say(PlayerSession.PlayerId, EmoticonTexts.All[1]),
            Say(PlayerSession.PlayerId, "?") with
            {
                Code = SocialProtocol.NotDelivered,
            },
        ];
        // Tries all 25 pairs of an earlier and a later message. A row that showed the earlier one
        // first must look like a row that has shown only the later one.
        foreach (ChatMessage earlier in messages)
            Assert.Equal(messages.Select(message => Show(message)), messages.Select(message => Show(earlier, message)));

        static ChatMessage Say(string sender, string text) =>
            new(SocialProtocol.NewWorldMessages, text, sender, Time: 0, sender, SenderAvatar: 1);

        // Shows the messages one after another in a single new row, then describes each part by
        // name, position, size, text and sprite. Anything that the last message fails to reset
        // makes the descriptions differ.
        string Show(params ChatMessage[] shown)
        {
            ChatMessageRow row = Templates.Create("UI/Chat/ChatMessageRow", parent: list).Get<ChatMessageRow>()!;
            foreach (ChatMessage message in shown)
                row.Show(message, previous: null, namesSender: true);
            return string.Join(
                '\n',
                row.GetAllInChildren<UIRect>()
                    .Select(static part =>
                        $"{part.Name} {part.AnchoredPosition} {part.SizeDelta} {part.Get<Text>()?.Value} {part.Get<Image>()?.Sprite?.Name}"
                    )
            );
        }
    }
}
