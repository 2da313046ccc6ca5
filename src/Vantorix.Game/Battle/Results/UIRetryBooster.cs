using System.Collections;

namespace Vantorix.Game;

/// <summary>Offers a player who keeps losing another try with a random booster or a borrowed skin.</summary>
public sealed class UIRetryBooster : SingletonPopup<UIRetryBooster>
{
    /// <summary>Values of <see cref="ItemManager.retryBooster"/>; 0 is none.</summary>
    internal const int Shield = 1;
    internal const int Bomb = 2;
    internal const int Life = 3;

    const int BoosterPercent = 40;
    const int MaxSkinDraws = 5;
    const int SkinCount = 2;
    const int LastShip = 9;
    const int LastLevelWithoutOffer = 8;
    const int MinLosses = 3;
    const int MaxLosses = 5;

    static readonly string[] BoosterSprites = ["icons/booster-shield", "icons/booster-bomb", "icons/booster-life"];
    static readonly TypeRewardAll[] BoosterRewards =
    [
        TypeRewardAll.ITEM_SHIELD,
        TypeRewardAll.ITEM_MISSILE,
        TypeRewardAll.ITEM_LIFE,
    ];

    public Image imgItem = null!;
    public GameObject objRandom = null!;
    public GameObject btnWatch = null!;
    public Text txtRetry = null!;

    bool isTaken;

    internal static bool IsUsableInBattle =>
        GameManager.Instance.isCampaign && GameManager.levelScene > 0 && !ItemManager.isSpecialMode;

    /// <summary>
    /// Returns whether the offer is due, which takes three to five campaign defeats in a row. Each call counts as a
    /// defeat.
    /// </summary>
    public static bool IsDue() =>
        IsUsableInBattle
        && DecodeData.Get(SaveKeys.LEVEL) > LastLevelWithoutOffer
        && ++ItemManager.countLoseCampaign >= Rng.Range(MinLosses, MaxLosses + 1)
        && FreeGifts.AreOpen();

    /// <summary>Draws a prize and offers it. Returns a function that tells whether the popup has been closed.</summary>
    public Func<bool> ShowOffer()
    {
        ItemManager.countLoseCampaign = 0;
        ClearOffer();
        ItemManager.isShowRetryBooster = true;
        AnalyticsManager.Instance.VideoPopupShow(PlacementName.RetryBooster);
        if (Rng.Range(0, 100) < BoosterPercent || !PickSkin())
            ItemManager.retryBooster = Rng.Range(1, BoosterSprites.Length + 1);
        txtRetry.Key = ItemManager.retryBooster > 0 ? "txt_retry_with_booster" : "txt_retry_with_ship";
        imgItem.Sprite = PrizeSprite();
        imgItem.Color = Color.Black;
        Show();
        return static () => !hasInstance;
    }

    /// <summary>
    /// Moves a booster that was won, but cannot be used in a battle, into the player's stock, and returns it. An offer
    /// that was not accepted is dropped.
    /// </summary>
    internal static LoadoutBooster? MoveToStock()
    {
        if (hasInstance && !Instance.isTaken)
            ClearOffer();
        if (ItemManager.retryBooster == 0)
            return null;
        TypeRewardAll reward = BoosterRewards[ItemManager.retryBooster - 1];
        Rewards.Grant(reward, 1, TransactionSource.None, null);
        ItemManager.retryBooster = 0;
        return Array.Find(LoadoutBoosters.All, booster => booster.Stock == reward);
    }

    static void ClearOffer() =>
        ItemManager.retryBooster = ItemManager.retrySkin = ItemManager.retryShip = ItemManager.retryDrone = 0;

    /// <summary>Picks a skin that the player does not own, for a ship that is available.</summary>
    static bool PickSkin()
    {
        int[] ships = [.. Enumerable.Range(1, LastShip).Where(Ships.IsAvailable)];
        for (int draw = 0; draw < MaxSkinDraws && ships.Length > 0; draw++)
        {
            int ship = ships[Rng.Range(0, ships.Length)];
            int skin = Rng.Range(1, SkinCount + 1);
            if (Game.Skins.IsOwned(ship, skin))
                continue;
            ItemManager.retryShip = ship;
            ItemManager.retrySkin = skin;
            return true;
        }
        return false;
    }

    static Sprite PrizeSprite() =>
        ItemManager.retryBooster > 0
            ? Sprite.Load(BoosterSprites[ItemManager.retryBooster - 1])
            : Sprite.Load(ShipLooks.SpriteOf(ItemManager.retryShip), ShipLooks.PaletteOf(ItemManager.retrySkin));

    public void ClickVideoRetry()
    {
        SoundManager.PlayClick();
        if (!isTaken)
            FreeGifts.Give(Reveal(), PlacementName.RetryBooster);
    }

    /// <summary>Reveals the prize, and restarts the level with it.</summary>
    IEnumerator Reveal()
    {
        if (!this.IsAlive())
            yield break;
        isTaken = true;
        btnWatch.SetActive(false);
        imgItem.Transform.ShakeRotation(1, 16, 14).Unscaled();
        yield return Wait.RealSeconds(1);
        objRandom.SetActive(false);
        imgItem.Color = Color.White;
        imgItem.Transform.PunchScale(new Vector2(0.35f), 0.6f, 3).Unscaled();
        SoundManager.Instance.PlaySoundUI(Sounds.SOUND_DAILY_SUCCESS);
        yield return Wait.RealSeconds(1.1f);
        Hide(static () => UIGameplay.instance?.ClickReplayLose());
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }

    /// <summary>
    /// Also called by the back key, which declines the offer. Once accepted, it can no longer be closed.
    /// </summary>
    public override void Hide()
    {
        if (isTaken)
            return;
        ClearOffer();
        base.Hide();
    }

    protected override void OnDestroy()
    {
        ItemManager.isShowRetryBooster = false;
        // The popup may have been closed by something else.
        if (!isTaken)
            ClearOffer();
        base.OnDestroy();
    }
}
