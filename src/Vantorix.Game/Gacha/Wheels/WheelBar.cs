namespace Vantorix.Game;

/// <summary>The bar that ten turns fill, what it brings, and how many turns there were today.</summary>
public sealed class WheelBar : Component
{
    public Text txtProgress = null!, txtToday = null!;
    public Image imgProgress = null!, imgReward = null!;

    /// <summary>Comes with the day's last turn. It breathes when that one is due.</summary>
    public Pulse present = null!;

    int turns;

    /// <param name="isLimited">Some a day, and no more.</param>
    public void Show(string turnsToday, bool isLimited = true)
    {
        // The turn that fills it also begins the next one: while the wheel turns it stands full, with the gift that comes now.
        bool isFull = ItemManager.GetProgress() == 0 && turns == BattleWheel.TurnsForGift - 1;
        turns = isFull ? BattleWheel.TurnsForGift : ItemManager.GetProgress();
        txtProgress.Value = $"{turns}/{BattleWheel.TurnsForGift}";
        imgProgress.Fill = (float)turns / BattleWheel.TurnsForGift;
        if (!isFull)
        {
            imgReward.Sprite = Rewards.Icon(BattleWheel.NextGift(turnsToday));
            Explains.Tell(imgReward.GameObject, BattleWheel.NextGift(turnsToday));
        }
        int today = MGEncryptedData.GetInt(turnsToday), left = GameNumbers.MAX_VIDEO_INGAME - today;
        txtToday.Value = !isLimited ? "" : Say("txt_video_watched", $"{today}/{GameNumbers.MAX_VIDEO_INGAME}");
        present.GameObject.SetActive(isLimited && left > 0);
        present.Enabled = left == 1;
    }
}
