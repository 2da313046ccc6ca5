using System.Collections;

namespace Vantorix.Game;

/// <summary>Who keeps losing a level may try it again with a booster or a borrowed skin, drawn by luck, for a video.</summary>
public sealed class UIRetryBooster : SingletonPopup<UIRetryBooster>
{
    const int BoosterShare = 40, Draws = 5, Skins = 2, LastShip = 9, LastLevelWithout = 8, FewestLosses = 3, MostLosses = 5;

    static readonly string[] Boosters = ["icons/booster-shield", "icons/booster-bomb", "icons/booster-life"];
    static readonly TypeRewardAll[] Stocks = [TypeRewardAll.ITEM_SHIELD, TypeRewardAll.ITEM_MISSILE, TypeRewardAll.ITEM_LIFE];

    public Image imgItem = null!;
    public GameObject objRandom = null!, btnWatch = null!;
    public Text txtRetry = null!;

    bool isTaken;

    internal static bool HelpsHere => GameManager.Instance.isCampaign && GameManager.levelScene > 0 && !ItemManager.isSpecialMode;

    /// <summary>Losses of campaign battles in a row make it come.</summary>
    public static bool IsDue() =>
        HelpsHere && DecodeData.Get(GAMESTATE.LEVEL) > LastLevelWithout
        && ++ItemManager.countLoseCampaign >= Rng.Range(FewestLosses, MostLosses + 1) && FreeGifts.AreOpen();

    public Func<bool> ShowOffer()
    {
        ItemManager.countLoseCampaign = 0;
        Forget();
        ItemManager.isShowRetryBooster = true;
        AnalyticsManager.Instance.VideoPopupShow(PlacementName.RetryBooster);
        if (Rng.Range(0, 100) < BoosterShare || !DrawSkin())
            ItemManager.retryBooster = Rng.Range(1, Boosters.Length + 1);
        txtRetry.Key = ItemManager.retryBooster > 0 ? "txt_retry_with_booster" : "txt_retry_with_ship";
        imgItem.Sprite = Prize();
        imgItem.Color = Color.Black;
        Show();
        return static () => !hasInstance;
    }

    /// <summary>A booster that was won and has no place in a battle goes into the stock. One that is only offered was not won.</summary>
    internal static LoadoutBooster? Keep()
    {
        if (hasInstance && !Instance.isTaken)
            Forget();
        if (ItemManager.retryBooster == 0)
            return null;
        TypeRewardAll won = Stocks[ItemManager.retryBooster - 1];
        Rewards.Grant(won, 1, TransactionSource.None, null);
        ItemManager.retryBooster = 0;
        return Array.Find(LoadoutBoosters.All, booster => booster.Stock == won);
    }

    static void Forget() => ItemManager.retryBooster = ItemManager.retrySkin = ItemManager.retryShip = ItemManager.retryDrone = 0;

    /// <summary>A skin that the player lacks, for a ship that he has.</summary>
    static bool DrawSkin()
    {
        int[] owned = [.. Enumerable.Range(1, LastShip).Where(Ships.CanFly)];
        for (int draw = 0; draw < Draws && owned.Length > 0; draw++)
        {
            int ship = owned[Rng.Range(0, owned.Length)], skin = Rng.Range(1, Skins + 1);
            if (Game.Skins.IsOwned(ship, skin))
                continue;
            (ItemManager.retryShip, ItemManager.retrySkin) = (ship, skin);
            return true;
        }
        return false;
    }

    static Sprite Prize() => ItemManager.retryBooster > 0 ? Sprite.Load(Boosters[ItemManager.retryBooster - 1])
        : Sprite.Load(ShipLooks.SpriteOf(ItemManager.retryShip), ShipLooks.PaletteOf(ItemManager.retrySkin));

    public void ClickVideoRetry()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        if (!isTaken)
            FreeGifts.Give(Reveal(), PlacementName.RetryBooster);
    }

    /// <summary>What was drawn comes to light, and the level begins again with it.</summary>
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
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_DAILY_SUCCESS);
        yield return Wait.RealSeconds(1.1f);
        Hide(static () => UIGameplay.instance?.ClickReplayLose());
    }

    public void ClickClose()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Hide();
    }

    /// <summary>The back key declines as well. What was won comes.</summary>
    public override void Hide()
    {
        if (isTaken)
            return;
        Forget();
        base.Hide();
    }

    protected override void OnDestroy()
    {
        ItemManager.isShowRetryBooster = false;
        // Others may have closed it.
        if (!isTaken)
            Forget();
        base.OnDestroy();
    }
}
