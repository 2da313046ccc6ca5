namespace Vantorix.Tests;

public class ChatTests
{
    /// <summary>Whoever writes two lines in a row has to wait for a moment with the second.</summary>
    [Fact]
    public void A_line_that_came_too_soon_goes_with_the_next_Enter_and_nothing_of_it_is_lost()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        SyncDataUtil.SetNameUser("Anna");
        PopupChatSocket.Show(ChatTab.World);
        TestShip.Run(1);
        UIChatChannel talk = GameObject.FindFirst<UIChatChannel>()!;
        List<string> said = [];
        bool isTooSoon = false;
        talk.Begin(text =>
        {
            if (!isTooSoon)
                said.Add(text);
            return !isTooSoon;
        }, 100, null);

        ScriptedInput hand = new();
        Input.Backend = hand;
        void Write(string words)
        {
            hand.Type(words);
            hand.Strike(Key.Enter);
            hand.Play();
        }
        talk.input.Offer();
        Write("Hello");
        isTooSoon = true;
        Write("One more");
        isTooSoon = false;
        Write("?");
        Assert.Equal(["Hello", "One more?"], said);
    }

    [Fact]
    public void What_was_begun_for_one_friend_waits_for_him_though_the_chat_was_closed_and_goes_to_no_other()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        UserDataSocket anna = new("anna", "Anna", 0), bert = new("bert", "Bert", 0);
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

    /// <summary>As the back key does.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_arrow_of_a_talk_leads_to_where_it_was_opened(bool fromCard)
    {
        TestProfile.Fresh();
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
    public void A_second_line_does_not_become_the_name_of_who_is_asked_for_one()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        PopupChatSocket.Show(ChatTab.World);
        ScriptedInput hand = new();
        Input.Backend = hand;
        void Write(string words)
        {
            foreach (char letter in words)
                hand.Type(letter.ToString());
            hand.Strike(Key.Enter);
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

    /// <summary>In the middle of a line he reads the question first. Who has pressed a button begins at once.</summary>
    [Theory]
    [InlineData("Hello", 1)]
    [InlineData("", 0.1f)]
    public void Who_is_asked_for_his_name_names_himself_and_his_line_waits(string begun, float reads)
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        PopupChatSocket.Show(ChatTab.World);
        ScriptedInput hand = new();
        Input.Backend = hand;
        TestShip.Run(1);
        hand.Type(begun);
        hand.Play();
        InputField line = InputField.Focused!;
        UIInputName.Before(static () => { });
        TestShip.Run(reads);
        hand.Type("Anna");
        hand.Strike(Key.Enter);
        hand.Play();
        Assert.Equal(("Anna", begun), (SyncDataUtil.GetNameUser(""), line.Value));
    }
}
