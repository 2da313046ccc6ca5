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
        if (SaveData.GetInt(saveKey) != 0 || BattleManager.HasEnded || BattleManager.Instance?.Hud is not { } hud)
            return;
        float delay = BattleManager.IsReviveOffered ? RetryDelay : hud.MessageSecondsLeft;
        if (delay > 0)
        {
            Tween.Delay(delay, () => Show(saveKey, textKey), hud).RunWhilePaused();
            return;
        }
        SaveData.SetInt(saveKey, 1);
        hud.ShowMessage(Localize(textKey));
    }
}
