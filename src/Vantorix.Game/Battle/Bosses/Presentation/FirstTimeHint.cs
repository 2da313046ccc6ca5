namespace Vantorix.Game;

/// <summary>Explains a boss's special attack or minigame when the player meets it for the first time.</summary>
static class FirstTimeHint
{
    const float RetryDelay = 1;

    /// <summary>
    /// Shows a text once. <paramref name="saveKey"/> remembers that it was shown. The text waits while another one is
    /// visible or the player can still revive, and is skipped after the battle, where nobody would read it.
    /// </summary>
    public static void Show(string saveKey, string textKey)
    {
        if (MGEncryptedData.GetInt(saveKey) != 0 || GameManager.HasEnded || GameManager.Instance?.hud is not { } hud)
            return;
        float delay = GameManager.IsReviveOffered ? RetryDelay : hud.DialogTimeLeft;
        if (delay > 0)
        {
            Tween.Delay(delay, () => Show(saveKey, textKey), hud).Unscaled();
            return;
        }
        MGEncryptedData.SetInt(saveKey, 1);
        hud.ShowDialog(Localize(textKey));
    }
}
