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
        talk.input.Focus();
        Write("Hello");
        isTooSoon = true;
        Write("One more");
        isTooSoon = false;
        Write("?");
        Assert.Equal(["Hello", "One more?"], said);
    }

    [Fact]
    public void What_was_begun_for_one_friend_waits_for_him_and_goes_to_no_other()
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
    }
}
