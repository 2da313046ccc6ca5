namespace Vantorix.Game;

/// <summary>
/// Part of the wheels that belong to battles: the bar that ten spins fill, its gift, and the number of spins taken
/// today.
/// </summary>
public sealed class WheelGiftBar : Component
{
    public Text ProgressText = null!;
    public Text TurnsTodayText = null!;
    public Image ProgressBar = null!;
    public Image GiftImage = null!;

    /// <summary>The gift for the last spin of the day. It pulses when that spin is next.</summary>
    public Pulse LastTurnGift = null!;

    /// <summary>The spins that the bar shows, from 0 to <see cref="BattleWheel.TurnsForGift"/>.</summary>
    int shownTurns;

    /// <param name="isLimited">Whether the number of spins a day is limited.</param>
    public void Show(BattleWheelKind wheel, bool isLimited = true)
    {
        // The spin that fills the bar also resets its progress. While the wheel spins, show a full bar with the gift
        // that is about to come.
        bool isFull = SpinCounters.GetWheelTurnsTowardsGift() == 0 && shownTurns == BattleWheel.TurnsForGift - 1;
        shownTurns = isFull ? BattleWheel.TurnsForGift : SpinCounters.GetWheelTurnsTowardsGift();
        ProgressText.Value = $"{shownTurns}/{BattleWheel.TurnsForGift}";
        ProgressBar.Fill = (float)shownTurns / BattleWheel.TurnsForGift;
        if (!isFull)
        {
            GiftImage.Sprite = Rewards.Icon(BattleWheel.NextBarGift(wheel));
            TooltipTarget.Attach(GiftImage.GameObject, BattleWheel.NextBarGift(wheel));
        }
        int turnsToday = SaveData.GetInt(BattleWheel.TurnsTodayKeyOf(wheel));
        int turnsLeft = GameNumbers.MaxBattleGiftsPerDay - turnsToday;
        TurnsTodayText.Value = isLimited
            ? Localize("txt_video_watched", $"{turnsToday}/{GameNumbers.MaxBattleGiftsPerDay}")
            : "";
        LastTurnGift.GameObject.SetActive(isLimited && turnsLeft > 0);
        LastTurnGift.Enabled = turnsLeft == 1;
    }
}
