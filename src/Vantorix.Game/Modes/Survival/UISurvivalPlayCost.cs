/*
 * Runs the popup from the server's answer to the start of a race. Open fetches the setting, and
 * Show stores it, wires the buttons to it and starts Tick, which renews the texts that depend on
 * time. Once the setting has run out, Tick closes the popup and goes back through Open, so a new
 * setting comes in by the same path. Prizes are drawn by Refresh, which runs on Show and after
 * each successful claim, not on every tick.
 */
namespace Vantorix.Game;

/// <summary>Popup before a survival race: the type that is open, its price, and today's prizes.</summary>
public sealed class UISurvivalPlayCost : SingletonPopup<UISurvivalPlayCost>
{
    const float Second = 1;

    public Text txtKind = null!;
    public Text txtUntil = null!;
    public Text txtFreeTurn = null!;
    public Text txtBestTop = null!;
    public Text txtMaster = null!;
    public Text txtMasterFirsts = null!;
    public Text txtDays = null!;
    public SurvivalPayRow pay = null!;
    public SurvivalAwardCell[] awards = [];
    public GameObject squadButtons = null!;
    public GameObject rules = null!;
    public GameObject masterDot = null!;
    public GameObject daysDot = null!;
    public Button btnQuickPlay = null!;
    public Button btnCreate = null!;
    public Button btnJoin = null!;
    public Button btnMaster = null!;
    public Button btnDays = null!;
    public Button btnHelp = null!;

    /// <summary>
    /// Null until Show has run. Tick, Refresh and the button handlers read it without a check, so
    /// Show must assign it before it calls or schedules them.
    /// </summary>
    SurvivalSetting open = null!;

    /// <summary>
    /// Asks the server which type of race is open, and shows the popup. Without an answer, nobody can enter.
    /// </summary>
    public static void Open()
    {
        WaitScene.ShowLoadingLite();
        SurvivalSetting.Read(setting =>
        {
            // Hidden before the answer is checked, so the loading display also goes away when the
            // setting is null.
            WaitScene.HideLoading();
            if (setting == null)
                ToastManager.instance.Show(Localize("txt_msg_server_error"));
            else
                Instance.Show(setting);
        });
    }

    public void Show(SurvivalSetting setting)
    {
        open = setting;
        bool isSquad = open.Kind == PvPSurvivalType.SurvivalSquad;
        pay.GameObject.SetActive(!isSquad);
        squadButtons.SetActive(isSquad);
        rules.SetActive(!isSquad);
        // Explain the master league, because the player did not choose it.
        rules.Get<Text>()!.Value = open.IsMaster
            ? Localize("survival_master_help", SurvivalAwards.RequiredMasterWins)
            : Localize("survival_rules");
        // The handler reads the setting when the player pays, not when it is wired, while the
        // price comes from the row.
        pay.Show(price => StartRace(() => SurvivalManager.Join(open.Kind, price, open.IsMaster)));
        btnQuickPlay.OnClick.Set(() => PlayInSquad(SquadEntry.Quick));
        btnCreate.OnClick.Set(() => PlayInSquad(SquadEntry.Create));
        btnJoin.OnClick.Set(() => PlayInSquad(SquadEntry.Join));
        btnMaster.OnClick.Set(ClaimMaster);
        btnDays.OnClick.Set(ClaimDays);
        btnHelp.OnClick.Set(static () =>
            DialogConfirm.Instance.Show(Localize("survival_help"), tit: Localize("survival_title"))
        );
        Refresh();
        // Show can run again on the same instance. Without this, each run would add another
        // repeating Tick.
        CancelInvoke();
        InvokeRepeating(nameof(Tick), 0, Second, unscaled: true);
        ShowOnTop();
        if (SurvivalAwards.ClaimOtherKinds(open.Kind) is { Ids.Count: > 0 } earned)
            UIRewardAll.instance.Show(earned, Localize("earned_before"));
    }

    /// <summary>
    /// Hiding is part of the callback, so the popup stays open until the gate lets the player
    /// through.
    /// </summary>
    void StartRace(Action begin) =>
        MatchGate.Enter(() =>
        {
            Hide();
            begin();
        });

    void PlayInSquad(SquadEntry entry)
    {
        SoundManager.PlayClick();
        Hide();
        UiPlaySurvivalGame.Instance.Show(entry, open.IsMaster);
    }

    void Tick()
    {
        // One expired limit is enough, and exactly zero counts as expired: with an hour left for
        // the kind but zero for the league, the popup reloads.
        if (open.TimeLeft <= TimeSpan.Zero || open.MasterTimeLeft <= TimeSpan.Zero || SurvivalJoinCost.IsDayOver)
        {
            // Stop ticking before asking the server, because the answer arrives in a callback and
            // another tick with the old setting would ask again.
            CancelInvoke();
            Hide();
            Open();
            return;
        }

        txtKind.Value = Localize(UISurvivalEndgame.NameOf(open.Kind));
        txtUntil.Value = Localize("survival_until", EventTime.Text(open.TimeLeft));
        txtMaster.Value = Localize(
            open.IsMaster ? "survival_master_on" : "survival_master_next",
            EventTime.Text(open.MasterTimeLeft)
        );
        txtFreeTurn.Value = FreeTurnText(new SurvivalJoinCost());
    }

    /// <summary>
    /// Free turns left come first. With none left, the text counts down to the next ones, or is
    /// empty if the next day brings none: 0 now and 2 tomorrow gives the countdown with a 2.
    /// </summary>
    static string FreeTurnText(SurvivalJoinCost cost)
    {
        if (cost.FreeTurnsLeft > 0)
            return Localize("survival_free_left", cost.FreeTurnsLeft);
        if (SurvivalJoinCost.FreeTurnsOfNextDay == 0)
            return "";
        TimeSpan untilNextDay = SurvivalJoinCost.GetRemainFreeTurnTime() - TrustedTime.Instance.Now;
        return Localize("survival_free_next", EventTime.Text(untilNextDay), SurvivalJoinCost.FreeTurnsOfNextDay);
    }

    void Refresh()
    {
        SurvivalAward[] today = [.. SurvivalAwards.All.Where(award => award.Kind == open.Kind)];
        for (int i = 0; i < awards.Length; i++)
        {
            // Cells without an award are hidden: with 4 cells and 3 awards, the one at index 3
            // disappears.
            awards[i].GameObject.SetActive(i < today.Length);
            if (i < today.Length)
                awards[i].Show(today[i], Claim);
        }
        txtBestTop.Value = SurvivalAwards.HasFlownToday(open.Kind)
            ? Localize("survival_best", SurvivalAwards.BestPlaceOf(open.Kind))
            : Localize("survival_no_best");
        txtDays.Value = $"{SurvivalAwards.DaysAtTop}/{SurvivalAwards.RequiredDays}";
        txtMasterFirsts.Value = $"{SurvivalAwards.MasterWinsToday}/{SurvivalAwards.RequiredMasterWins}";
        masterDot.SetActive(SurvivalAwards.IsMasterDue);
        daysDot.SetActive(SurvivalAwards.DaysAtTop == SurvivalAwards.RequiredDays);
    }

    /// <summary>
    /// A null result has two meanings: an award already taken gives only the click, any other names
    /// the place it needs.
    /// </summary>
    void Claim(SurvivalAward award)
    {
        SoundManager.PlayClick();
        if (SurvivalAwards.Claim(award) is { } rewards)
            Reveal(rewards);
        else if (!award.IsTaken)
            ToastManager.instance.Show(Localize("survival_award_needs", award.Place));
    }

    void ClaimDays()
    {
        SoundManager.PlayClick();
        if (SurvivalAwards.ClaimDays() is { } rewards)
            Reveal(rewards);
        else
            ToastManager.instance.Show(Localize("survival_days_about", SurvivalAwards.RequiredDays));
    }

    /// <summary>
    /// Without a prize to collect, the same button explains the league instead.
    /// </summary>
    void ClaimMaster()
    {
        SoundManager.PlayClick();
        if (SurvivalAwards.ClaimMaster() is { } rewards)
            Reveal(rewards);
        else
            DialogConfirm.Instance.Show(
                Localize("survival_master_help", SurvivalAwards.RequiredMasterWins),
                tit: Localize("survival_master")
            );
    }

    void Reveal(RewardList rewards)
    {
        UIRewardAll.instance.Show(rewards);
        // Redraws cells, counters and dots, which would otherwise keep their state from before the
        // claim.
        Refresh();
    }
}
