/*
 * Collects the data of a clan, either to found one through Show or to change one through Edit.
 * Both fill the same fields, and Creat checks the input and the wallet before handing a new
 * ClanInfo to the caller's callback. Nothing is paid on that path: Pay and PayEmblem are separate
 * static calls that take the money.
 */
namespace Vantorix.Game;

/// <summary>Name, words, emblem and level of a new clan; the last three of one that there is.</summary>
public sealed class PopupCreatClan : SingletonPopup<PopupCreatClan>
{
    const int Gold = 100_000, Crystals = 10, ShortestName = 3, EmblemGold = 10_000, VipOfFreeEmblems = 10;

    public InputField clanName = null!, descripttion = null!;
    public Image avatar = null!;
    public Text txtTitle = null!, txtOk = null!, txtLevel = null!, txtPriceOfEmblem = null!;
    public GameObject price = null!;

    Action<ClanInfo>? founded;
    /// <summary>
    /// Null while founding. Edit sets it, and it then decides whether emblem prices are shown and
    /// which checks Creat makes.
    /// </summary>
    ClanInfo? known;
    int emblem, level;

    public void Show(Action<ClanInfo> wish)
    {
        founded = wish;
        ShowEmblem(Rng.Range(0, ClanRules.Emblems));
        ShowLevel(0);
        Show(null, true, null);
    }

    public void Edit(ClanInfo clan, Action<ClanInfo> wish)
    {
        (founded, known) = (wish, clan);
        (clanName.Value, clanName.Interactable, descripttion.Value) = (clan.name, false, clan.description);
        (txtTitle.Key, txtOk.Key) = ("clan_edit", "clan_save");
        price.SetActive(false);
        // Needs the known clan set above, because the price text compares the emblem with the
        // clan's current one.
        ShowEmblem(clan.avatar);
        ShowLevel(clan.reqLevel);
        Show(null, true, null);
    }

    static int PriceOfEmblem => ItemManager.vip >= VipOfFreeEmblems ? 0 : EmblemGold;

    public static void PayEmblem()
    {
        if (PriceOfEmblem > 0)
            GoldInapp.TryPay(PriceOfEmblem, SpendGold.ChangeAvatar);
    }

    /// <summary>
    /// Clamping here lets ClickLevel add steps without checking: one step down from 0 stays at 0.
    /// </summary>
    void ShowLevel(int needed)
    {
        level = Math.Clamp(needed, 0, ClanRules.HighestLevelNeeded);
        txtLevel.Value = level == 0 ? Say("clan_need_none") : Say("clan_need_level", level);
    }

    public void ClickLevel(int by)
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        ShowLevel(level + by * ClanRules.LevelStep);
    }

    void ShowEmblem(int number)
    {
        // Wraps around, so stepping past the last emblem returns to the first. Emblems count from
        // 0 but their pictures from 1: emblem 0 loads emblem-01.
        emblem = number % ClanRules.Emblems;
        avatar.Sprite = Sprite.Load($"emblems/emblem-{emblem + 1:00}");
        // A price appears only for an existing clan, for an emblem other than its own, and below
        // the VIP level that makes emblems free.
        bool costs = known != null && emblem != known.avatar && PriceOfEmblem > 0;
        txtPriceOfEmblem.Value = costs ? Say("clan_emblem_price", Number(EmblemGold)) : "";
    }

    public void ChangeAvatar()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        ShowEmblem(emblem + 1);
    }

    public void Creat()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        ClanInfo wish = new() { name = clanName.Value.Trim(), description = descripttion.Value.Trim(), avatar = emblem, reqLevel = level };
        if (!MGProfanityFilter.Check(wish.name, true) || !MGProfanityFilter.Check(wish.description, true))
            return;
        // The length counts after trimming, so spaces do not help a short name. The branches run
        // in order and the player hears about the first obstacle only. An edit leaves the chain
        // before the checks for the price of founding.
        if (wish.name.Length < ShortestName)
            ToastManager.instance.Show(Say("msg_at_least_x_chars", ShortestName));
        else if (known != null)
            Save(wish);
        else if (!GoldInapp.CheckGold(Gold))
            UIDialogBuyItem.CallShowGoldEnough(Gold);
        else if (!GoldInapp.CheckCrystal(Crystals))
            UIDialogBuyItem.ShowNotEnoughCrystal(Crystals);
        else
            Hide(() => founded?.Invoke(wish));
    }

    void Save(ClanInfo wish)
    {
        // Keeping the emblem skips the gold check, so a leader without gold can still change the
        // words or the level.
        if (emblem != known!.avatar && !GoldInapp.CheckGold(PriceOfEmblem))
            UIDialogBuyItem.CallShowGoldEnough(PriceOfEmblem);
        else
            Hide(() => founded?.Invoke(wish));
    }

    /// <summary>Only a clan that was founded costs something.</summary>
    public static void Pay()
    {
        // Creat has checked both balances before the callback; the amounts here must stay the same
        // as there.
        GoldInapp.TryPay(Gold, SpendGold.CreateClan);
        GoldInapp.TryPay(Crystals, SpendCrystal.CreateClan, null, TransactionSource.None);
        AnalysticManager.Instance.CreateClan();
    }

    public void ClickClose()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Hide();
    }
}
