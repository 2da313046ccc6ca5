using System.Globalization;

namespace Vantorix.Game;

// The gates before a battle, and the way into it.
public partial class UILoadout
{
    /// <summary>By milestone, the first one first.</summary>
    static readonly int[] costEndless = [5, 5, 10, 10, 10, .. Enumerable.Repeat(15, 17)];

    static readonly Color LostLife = Color.Hex("#1A2340");

    /// <summary>An endless run that can go on.</summary>
    public GameObject savedRun = null!;
    public Image imgShipCurrent = null!;
    public Image[] currentLife = [];

    int endlessCost = ItemManager.costEnergyEndless;

    /// <summary>The player wants a new run. The one that waits is given up when it begins.</summary>
    bool beginsAnew;

    bool HasSavedRun => !beginsAnew && MGEncryptedData.GetInt("SaveLife") >= 1 && MGEncryptedData.GetInt("SaveGameNew") == 1;

    void ShowEndless()
    {
        endlessCost = costEndless[Math.Min(EndlessLevelGenerator.GetSaveMileStone, costEndless.Length) - 1];
        txtEnergy.Value = (HasSavedRun ? 0 : endlessCost).ToString(CultureInfo.InvariantCulture);
        txtLevelCampaign.Value = Say(LocalizationKey.title_endless);
        botContentCampaign.SetActive(false);
        contentEndless.SetActive(true);
        ShowSavedRun();
    }

    void ClickStart()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        ItemManager.BlockReceiptNote();
        if (!EnergyTimeManager.CheckEnoughEnergy(side != null ? side.Energy : challenge != null ? ChallengeEnergy : isEndless ? HasSavedRun ? 0 : endlessCost : ItemManager.costEnergyCampaign))
            PopupBonusEnergy.Show();
        else if (side != null)
            PlaySide(side);
        else if (challenge != null)
            PlayChallenge(challenge);
        else if (!isEndless)
            RecommendThenPlay();
        else if (HasSavedRun)
            DialogConfirm.Instance.AskToGoOn(Say("msg_you_want_continue"), ContinueEndless, BeginAnew);
        else
            PlayEndless();
    }

    /// <summary>Who begins a level again and again hears of a ship that would help.</summary>
    void RecommendThenPlay()
    {
        if (Rng.Range(0, 101) > ItemManager.rateRecommendPopup)
        {
            PlayCampaign();
            return;
        }
        (int ship, int skin) = (ShipRecommender.GetRecommendShipOnStart(Level, index), 0);
        if (ship == ShipRecommender.None)
            (ship, skin) = ShipRecommender.GetRecommendSkin(Level);
        if (ship > 0 && Offers.TryBegin())
            UIShipRecommend.Instance.ShowForLevel(ship, skin, PlayCampaign);
        else
            PlayCampaign();
    }

    /// <summary>To raise or buy something first. The way back leads to this level.</summary>
    public void GoToHangar()
    {
        (ItemManager.isBackSelectLV, ItemManager.levelShowRecommend) = (true, Level);
        GiveBackShip();
        LoadoutBoosters.GiveBackAll();
        Hide(static () => WaitScene.LoadScene("Upgrade"));
    }

    /// <summary>Which ship waits out there, and how many lives it has left.</summary>
    void ShowSavedRun()
    {
        savedRun.SetActive(HasSavedRun);
        if (!HasSavedRun)
            return;
        int lives = MGEncryptedData.GetInt("SaveLife");
        imgShipCurrent.Sprite = Sprite.Load(ShipLooks.SpriteOf(Math.Clamp(MGEncryptedData.GetInt("SaveTypeShip") + 1, 1, GameNumbers.MAX_SHIP)));
        for (int i = 0; i < currentLife.Length; i++)
            currentLife[i].Color = i < lives ? Color.White : LostLife;
    }

    void ContinueEndless()
    {
        // The run has a ship.
        GiveBackShip();
        ItemManager.WakeForRun();
        Fly(BattleMode.Endless, 0);
    }

    /// <summary>A saved run that goes on has had these already, or has them still.</summary>
    internal static void MarkUsedInRun()
    {
        for (int i = 0; i < LoadoutBoosters.All.Length; i++)
        {
            if (LoadoutBoosters.All[i].IsChosen())
                ItemManager.SetItemUsedEndless(i, 1);
        }
    }

    internal static void ForgetUsedInRun()
    {
        for (int i = 0; i < LoadoutBoosters.All.Length; i++)
            ItemManager.SetItemUsedEndless(i, 0);
    }

    /// <summary>The loadout stays open for a new run.</summary>
    void BeginAnew()
    {
        beginsAnew = true;
        savedRun.SetActive(false);
        Array.ForEach(boosters, static booster => booster.button.Interactable = true);
        btnSpaceship.Interactable = true;
        txtEnergy.Value = endlessCost.ToString(CultureInfo.InvariantCulture);
    }

    void PlayEndless()
    {
        int givenRun = MGEncryptedData.GetInt("SaveGameNew");
        MGEncryptedData.SetInt("SaveGameNew", 0);
        GameManager.revivedInLevel = false;
        GameManager.difficultLevelCampaign = 0;
        if (!isClickPlay)
        {
            // The run counts at once, and the day's gift may still wait behind this loadout.
            HomeController.BeginDayAway();
            NewQuestManager.instance.AddDailyQuestProgress(NewQuestManager.FlyEndless, 1);
        }
        Fly(BattleMode.Endless, endlessCost, givenRun);
    }

    /// <summary>The new run never came: the one that was given up for it waits again.</summary>
    internal static void TakeBackRun(int givenRun)
    {
        if (givenRun != 0)
            MGEncryptedData.SetInt("SaveGameNew", givenRun);
    }

    public void PlayCampaign()
    {
        if (!HasPassedEasier(Stars))
            return;
        if (index > 0 && totalStars < conditionStar)
        {
            UINotEnoughStar.Instance.Show(totalStars, conditionStar);
            return;
        }
        GameManager.levelScene = GAMESTATE.recordlevelPlay = Level;
        GAMESTATE.scrollLevelFirstTime = false;
        AnalyticsManager.Instance.PlayCampaignType(Level, index);
        Fly(BattleMode.Campaign, ItemManager.costEnergyCampaign);
    }

    /// <summary>Each difficulty opens the next; a locked one says so.</summary>
    bool HasPassedEasier(int passed)
    {
        if (index > passed)
            ToastManager.instance.Show(Say(index == 1 ? "msg_pass_medium" : "msg_pass_hard_mode_first"));
        return index <= passed;
    }

    /// <summary>Pays and leaves; a second press finds the loadout closing.</summary>
    /// <param name="givenRun">1 if an endless run that waited is given up for it.</param>
    void Fly(BattleMode mode, int energy, int givenRun = 0)
    {
        if (isClickPlay || !this.IsAlive())
            return;
        isClickPlay = true;
        if ((side != null ? side.Memory : challenge != null ? ChallengeMemory : "") is { } kind)
            LoadoutBoosters.Record(kind, side == null ? null : side.Takes);
        PaidEntry.Note(PaidEntry.Loadout, givenRun);
        if (energy > 0)
        {
            ItemManager.AddPVPEnergy(-energy);
            PaidEntry.NoteEnergy(energy);
        }
        Hide(() => PopupManager.Instance.HideAllPopup(() => WaitScene.LoadScene(mode.Loading)));
    }
}
