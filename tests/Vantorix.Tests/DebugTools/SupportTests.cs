/*
 * Checks the tools for player support: decoding a save that a player has sent, copying the player
 * id, and opening the hidden menu by its code. The decoder takes its input from the clipboard and
 * puts the result back there, so the order of its calls in the first test matters.
 */
namespace Vantorix.Tests;

public class SupportTests : GameTest
{
    [Fact]
    public void Save_data_sent_by_a_player_can_be_decompressed_and_its_log_extracted()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 5);
        // Quotes and a backslash in the text test the escaping through nested JSON.
        ProfileChangeLog.Instance.LogGiftCode("A \"B\" \\ C", "token");
        World.RunFrame();
        ProfileChange change = ProfileChangeLog.Instance.PendingChanges.Single();
        string stored = Input.Clipboard = SaveData.ToText();
        SupportDecoder.Compress();
        // Text that a mail adds after the data must not disturb decompression.
        Input.Clipboard += "\nsent from my desk\nthanks!";
        SupportDecoder.Decompress();
        Assert.Equal(stored, Input.Clipboard);
        SupportDecoder.ExtractProfileLog();
        Assert.Equal(
            (change.Kind, change.DetailsJson),
            System
                .Text.Json.JsonSerializer.Deserialize<ProfileChange[]>(Input.Clipboard)!
                .Select(static line => (line.Kind, line.DetailsJson))
                .Single()
        );
        // The details remain a JSON string inside the JSON, so their quotes are still escaped.
        Assert.Contains("{\\\"", Input.Clipboard);
        SupportDecoder.ConvertTimestamps();
        // The slashes are quoted in the format because a bare one would be replaced by the date
        // separator of the current culture.
        Assert.Contains($"\"t\":\"{DateTime.UnixEpoch.AddMilliseconds(change.Time):MM'/'dd'/'yyyy}", Input.Clipboard);

        // Just the numeric "t" is converted: 1000 milliseconds give one second past midnight on a
        // 12-hour clock. The capital "T" and the text in the inner "t" stay as they are.
        Input.Clipboard = "{\"a\":[{\"t\":1000,\"T\":5,\"v\":{\"t\":\"x\"}}]}";
        SupportDecoder.ConvertTimestamps();
        Assert.Equal("{\"a\":[{\"t\":\"01/01/1970 12:00:01.000\",\"T\":5,\"v\":{\"t\":\"x\"}}]}", Input.Clipboard);
        SupportDecoder.Decompress();
        Assert.StartsWith("{\"a\"", Input.Clipboard);
    }

    [Fact]
    public void Copy_button_copies_exactly_the_player_id_for_which_support_asks()
    {
        AboutPopup about = AboutPopup.Instance;
        about.Show();
        Run(1);
        about.ClickCopy();
        Assert.Equal((CurrentPlayer.PlayerId, CurrentPlayer.PlayerId), (about.PlayerIdText.Value, Input.Clipboard));
    }

    [Fact]
    public void Support_menu_opens_when_its_code_is_tapped_without_a_long_pause()
    {
        SettingsPopup.Instance.Show();
        SupportMenu menu = GameObject.FindFirst<SupportMenu>()!;
        string code = SupportSettings.Current.Code;
        Assert.Matches("^[0-9]{14}$", code);
        // The pause of 2.1 seconds between the halves discards the first seven digits, so the
        // second half does not complete the code. Pauses of 1.5 seconds are still accepted.
        Tap(code[..7], 0.1f);
        Tap("", 2.1f);
        Tap(code[7..], 0.1f);
        Assert.False(menu.IsShown);
        Tap("", 2.1f);
        Tap(code, 1.5f);
        Assert.True(menu.IsShown);

        void Tap(string digits, float pause)
        {
            // An empty text yields a single dash, which types nothing and just lets the pause
            // pass.
            foreach (char digit in digits.DefaultIfEmpty('-'))
            {
                if (digit != '-')
                    menu.TypeDigit(digit - '0');
                Run(pause);
            }
        }
    }
}
