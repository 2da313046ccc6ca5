namespace Vantorix.Game;

/// <summary>Name, words and emblem of a new clan.</summary>
public sealed class PopupCreatClan : SingletonPopup<PopupCreatClan>
{
    const int Gold = 100_000, Crystals = 10, ShortestName = 3;

    public InputField clanName = null!, descripttion = null!;
    public Image avatar = null!;

    Action<ClanInfo>? founded;
    int emblem;

    public void Show(Action<ClanInfo> wish)
    {
        founded = wish;
        ShowEmblem(Rng.Range(0, ClanRules.Emblems));
        Show(null, true, null);
    }

    void ShowEmblem(int number)
    {
        emblem = number % ClanRules.Emblems;
        avatar.Sprite = Sprite.Load($"emblems/emblem-{emblem + 1:00}");
    }

    public void ChangeAvatar()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        ShowEmblem(emblem + 1);
    }

    public void Creat()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        ClanInfo wish = new() { name = clanName.Value.Trim(), description = descripttion.Value.Trim(), avatar = emblem };
        if (!MGProfanityFilter.Check(wish.name, true) || !MGProfanityFilter.Check(wish.description, true))
            return;
        if (wish.name.Length < ShortestName)
            ToastManager.instance.Show(LocalizationManager.Instance.GetLocalizedValue("msg_at_least_x_chars", ShortestName));
        else if (!GoldInapp.CheckGold(Gold))
            UIDialogBuyItem.CallShowGoldEnough(Gold);
        else if (!GoldInapp.CheckCrystal(Crystals))
            UIDialogBuyItem.ShowNotEnoughCrystal(Crystals);
        else
            Hide(() => founded?.Invoke(wish));
    }

    /// <summary>Only a clan that was founded costs something.</summary>
    public static void Pay()
    {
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
