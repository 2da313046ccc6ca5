/*
 * Checks when a toast gives way to another one. The tests show messages through ToastManager, let
 * game time pass and read the text on the panel.
 */
namespace Vantorix.Tests;

public class ToastTests : GameTest
{
    readonly ToastManager toasts;

    public ToastTests() => toasts = ToastManager.Instance;

    [Fact]
    public void Toast_is_not_replaced_while_it_is_new()
    {
        toasts.Show("The first message");
        Run(0.9f);
        toasts.Show("second");
        // After 0.9 seconds the first message is still protected. At 1.7 seconds a new one
        // replaces it.
        Assert.Equal("The first message", toasts.MessageText.Value);
        Run(0.8f);
        toasts.Show("third");
        Assert.Equal("third", toasts.MessageText.Value);
    }

    /// <summary>Some scripts say more in the same width. A newer toast need not wait for so long.</summary>
    [Theory]
    [InlineData(LanguageSetting.English, "Not enough tech cores. Every level beyond a promotion brings one.")]
    [InlineData(LanguageSetting.Chinese, "科技核心不足。每次晋升之后，每提升一级都会获得一个。")]
    [InlineData(LanguageSetting.Thai, "แกนเทคโนโลยีไม่พอ ทุกระดับหลังการเลื่อนขั้นจะให้แกนเพิ่มอีกหนึ่งชิ้น")]
    public void Long_toast_stays_long_enough_to_be_read_unless_a_newer_one_comes(LanguageSetting language, string text)
    {
        LocalizationManager.Instance.ChangeLanguage(language);
        toasts.Show(text);
        Run(3.5f);
        // Full opacity after 3.5 seconds means that the long text has not begun to fade. The next
        // message still replaces it at once.
        Assert.Equal(1, toasts.ToastPanel.Get<ControlGroup>()!.Alpha);
        toasts.Show("newer");
        Assert.Equal("newer", toasts.MessageText.Value);
    }

    [Fact]
    public void Toast_that_waits_for_its_turn_appears_when_the_player_is_back()
    {
        toasts.Show("now");
        toasts.ShowInTurn("in turn");
        World.SetInBackground(true);
        Run(5);
        // Five seconds would be enough for the short toast to end, but the waiting one must not
        // appear while nobody can see it.
        Assert.Equal("now", toasts.MessageText.Value);
        World.SetInBackground(false);
        Run(0.1f);
        Assert.Equal("in turn", toasts.MessageText.Value);
    }
}
