namespace Vantorix.Tests;

public class ChatTests
{
    /// <summary>A message that follows the last one too quickly is refused for a moment.</summary>
    [Fact]
    public void Chat_message_sent_too_soon_stays_in_the_input_field_and_goes_with_the_next_Enter()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        SyncDataUtil.SetNameUser("Anna");
        PopupChatSocket.Show(ChatTab.World);
        TestShip.Run(1);
        UIChatChannel talk = GameObject.FindFirst<UIChatChannel>()!;
        List<string> said = [];
        bool isTooSoon = false;
        talk.Begin(
            text =>
            {
                if (!isTooSoon)
                    said.Add(text);
                return !isTooSoon;
            },
            100,
            null
        );

        ScriptedInput hand = new();
        Input.Backend = hand;
        void Write(string words)
        {
            hand.Type(words);
            hand.PressKey(Key.Enter);
            hand.Play();
        }
        talk.input.FocusAndSelect();
        Write("Hello");
        isTooSoon = true;
        Write("One more");
        isTooSoon = false;
        Write("?");
        Assert.Equal(["Hello", "One more?"], said);
    }

    [Fact]
    public void Unsent_chat_text_is_kept_separately_for_each_friend()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        UserDataSocket anna = new("anna", "Anna", 0);
        UserDataSocket bert = new("bert", "Bert", 0);
        PopupChatSocket.Show(anna);
        PopupChatSocket chat = PopupChatSocket.Instance;
        InputField line = chat.privatePage.channel.input;
        line.Value = "Dear Anna";
        chat.Open(bert);
        Assert.Equal("", line.Value);
        chat.Open(anna);
        Assert.Equal("Dear Anna", line.Value);

        chat.Hide();
        TestShip.Run(1);
        PopupChatSocket.Show(anna);
        Assert.Equal("Dear Anna", PopupChatSocket.Instance.privatePage.channel.input.Value);
    }

    /// <summary>The arrow must do the same as the back key.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Back_arrow_of_a_private_chat_returns_to_where_the_chat_was_opened(bool fromCard)
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        UserDataSocket anna = new("anna", "Anna", 0);
        if (fromCard)
        {
            UIPlayerCard.Instance.Show(new User { k = anna.k, n = anna.n }, null, isUser: false, "", "");
            TestShip.Run(1);
            UIPlayerCard.Instance.btnWrite.Click();
        }
        else
        {
            PopupChatSocket.Show(anna);
        }
        TestShip.Run(1);
        PopupChatSocket.Instance.privatePage.ClickBack();
        TestShip.Run(1);
        Assert.Equal((fromCard, !fromCard), (UIPlayerCard.hasInstance, PopupChatSocket.isShowed));
    }

    [Fact]
    public void Chat_text_that_is_typed_on_does_not_become_the_name_in_the_name_dialog()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        PopupChatSocket.Show(ChatTab.World);
        ScriptedInput hand = new();
        Input.Backend = hand;
        void Write(string words)
        {
            foreach (char letter in words)
                hand.Type(letter.ToString());
            hand.PressKey(Key.Enter);
            hand.Play();
        }
        TestShip.Run(1);
        Write("Hello");
        Write("How are you?");
        Assert.True(UIInputName.hasInstance);
        TestShip.Run(1);
        Write("Anna");
        Assert.Equal("Anna", SyncDataUtil.GetNameUser(""));
    }

    /// <summary>
    /// A player who was typing needs a moment to notice the dialog. One who has pressed a button can type at once.
    /// </summary>
    [Theory]
    [InlineData("Hello", 1)]
    [InlineData("", 0.1f)]
    public void Name_dialog_takes_the_name_and_keeps_the_chat_text_that_was_begun(string begun, float reads)
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        PopupChatSocket.Show(ChatTab.World);
        ScriptedInput hand = new();
        Input.Backend = hand;
        TestShip.Run(1);
        hand.Type(begun);
        hand.Play();
        InputField line = InputField.Focused!;
        UIInputName.EnsureName(static () => { });
        TestShip.Run(reads);
        hand.Type("Anna");
        hand.PressKey(Key.Enter);
        hand.Play();
        Assert.Equal(("Anna", begun), (SyncDataUtil.GetNameUser(""), line.Value));
    }
}
