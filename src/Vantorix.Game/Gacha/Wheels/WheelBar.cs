namespace Vantorix.Game;

/// <summary>The bar that ten turns fill, its gift, and the number of turns taken today.</summary>
public sealed class WheelBar : Component
{
    public Text txtProgress = null!;
    public Text txtToday = null!;
    public Image imgProgress = null!;
    public Image imgReward = null!;

    /// <summary>The gift for the last turn of the day. It pulses when that turn is next.</summary>
    public Pulse present = null!;

    int turns;

    /// <param name="isLimited">Whether the number of turns a day is limited.</param>
    public void Show(string turnsTodayKey, bool isLimited = true)
    {
        // The turn that fills the bar also resets its progress. While the wheel turns, show a full bar with the gift
        // that is about to come.
        bool isFull = ItemManager.GetProgress() == 0 && turns == BattleWheel.TurnsForGift - 1;
        turns = isFull ? BattleWheel.TurnsForGift : ItemManager.GetProgress();
        txtProgress.Value = $"{turns}/{BattleWheel.TurnsForGift}";
        imgProgress.Fill = (float)turns / BattleWheel.TurnsForGift;
        if (!isFull)
        {
            imgReward.Sprite = Rewards.Icon(BattleWheel.NextGift(turnsTodayKey));
            TooltipTarget.Attach(imgReward.GameObject, BattleWheel.NextGift(turnsTodayKey));
        }
        int turnsToday = MGEncryptedData.GetInt(turnsTodayKey);
        int left = GameNumbers.MAX_VIDEO_INGAME - turnsToday;
        txtToday.Value = !isLimited
            ? ""
            : Localize("txt_video_watched", $"{turnsToday}/{GameNumbers.MAX_VIDEO_INGAME}");
        present.GameObject.SetActive(isLimited && left > 0);
        present.Enabled = left == 1;
    }
}
