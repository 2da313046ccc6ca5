namespace Vantorix.Game;

/// <summary>
/// Part of the wheels that belong to battles: the bar that ten spins fill, its gift, and the number of spins taken
/// today.
/// </summary>
public sealed class WheelGiftBar : Component
{
    public Text ProgressText = null!;
    public Text SpinsTodayText = null!;
    public Image ProgressBar = null!;
    public Image GiftImage = null!;

    /// <summary>The gift for the last spin of the day. It pulses when that spin is next.</summary>
    public Pulsing LastSpinGift = null!;

    /// <summary>The spins that the bar shows, from 0 to <see cref="BattleWheel.SpinsForGift"/>.</summary>
    int shownSpins;

    /// <param name="isLimited">Whether the number of spins a day is limited.</param>
    public void Show(BattleWheelKind wheel, bool isLimited = true)
    {
        // The spin that fills the bar also resets its progress. While the wheel spins, show a full bar with the gift
        // that is about to come.
        bool isFull = BattleWheelCounters.SpinsTowardsGift == 0 && shownSpins == BattleWheel.SpinsForGift - 1;
        shownSpins = isFull ? BattleWheel.SpinsForGift : BattleWheelCounters.SpinsTowardsGift;
        ProgressText.Value = $"{shownSpins}/{BattleWheel.SpinsForGift}";
        ProgressBar.Fill = (float)shownSpins / BattleWheel.SpinsForGift;
        if (!isFull)
        {
            GiftImage.Sprite = Rewards.FindIcon(BattleWheel.GetNextBarGift(wheel));
            TooltipTarget.Attach(GiftImage.GameObject, BattleWheel.GetNextBarGift(wheel));
        }
        int turnsToday = SaveData.GetInt(BattleWheel.GetSpinsTodayKey(wheel));
        int turnsLeft = GameNumbers.MaxBattleGiftsPerDay - turnsToday;
        SpinsTodayText.Value = isLimited
            ? Localize("free_gift_count_today", $"{turnsToday}/{GameNumbers.MaxBattleGiftsPerDay}")
            : "";
        LastSpinGift.GameObject.SetActive(isLimited && turnsLeft > 0);
        LastSpinGift.Enabled = turnsLeft == 1;
    }
}
