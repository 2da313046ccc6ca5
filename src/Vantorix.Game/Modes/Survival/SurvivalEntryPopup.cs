/*
 * Runs the entry popup of survival races, from the server's answer to the start of a race.
 * RequestAndShow fetches the open race and passes it to Show, which stores it in openRace, the
 * state that the other instance methods read. Two paths then keep the screen current: UpdateTimes
 * runs on a timer for texts that depend on the clock, and Refresh runs on showing and after a
 * claim for cards, counters and red dots. When the race data runs out, UpdateTimes closes the
 * popup and starts again at RequestAndShow. Payment rules stay in SurvivalAwards; this class only
 * shows their results.
 */
namespace Vantorix.Game;

/// <summary>Popup before a survival race: the type that is open, its price, and today's prizes.</summary>
public sealed class SurvivalEntryPopup : SingletonPopup<SurvivalEntryPopup>
{
    const float RefreshInterval = 1;

    public Text RaceKindText = null!;
    public Text TimeLeftText = null!;
    public Text FreeRacesText = null!;
    public Text BestPlaceText = null!;
    public Text MasterLeagueText = null!;
    public Text MasterWinsText = null!;
    public Text DaysInFirstPlaceText = null!;
    public SurvivalPayRow PayRow = null!;
    public SurvivalAwardCard[] AwardCards = [];
    public GameObject SquadButtons = null!;
    public GameObject Rules = null!;
    public GameObject MasterRedDot = null!;
    public GameObject FirstPlaceChestRedDot = null!;
    public Button QuickPlayButton = null!;
    public Button CreateSquadButton = null!;
    public Button JoinSquadButton = null!;
    public Button MasterStonesButton = null!;
    public Button FirstPlaceChestButton = null!;
    public Button HelpButton = null!;

    /// <summary>
    /// Set first thing in Show; button handlers and the timer depend on it.
    /// </summary>
    OpenRaceInfo openRace = null!;

    /// <summary>
    /// Asks the server which type of race is open, and shows the popup. Without an answer, nobody can enter.
    /// </summary>
    public static void RequestAndShow()
    {
        LoadingOverlay.ShowSpinner();
        OpenRaceInfo.Request(race =>
        {
            // Closes the spinner before looking at the answer, so that it also goes away when the
            // race is null.
            LoadingOverlay.Close();
            if (race == null)
                ToastManager.Instance.Show(Localize("server_no_answer"));
            else
                Instance.Show(race);
        });
    }

    public void Show(OpenRaceInfo race)
    {
        openRace = race;
        ShowRulesAndWaysToEnter();
        SetUpButtons();
        Refresh();
        // Show can run again on this instance, for example on return from the squad popup.
        // Cancelling first keeps a second timer from running beside the old one.
        CancelCalls();
        CallRepeatedly(nameof(UpdateTimes), 0, RefreshInterval, unscaled: true);
        ShowOnTop();
        // Comes last, so that a reward popup opens after this one has been put on top.
        GrantAwardsOfClosedRaceKinds();
    }

    void ShowRulesAndWaysToEnter()
    {
        // Squad races are entered through the three squad buttons, the other types through the pay
        // row, so exactly one of the two groups is active. The rules text is hidden for squads
        // too.
        bool isSquad = openRace.Kind == SurvivalRaceKind.SurvivalSquad;
        PayRow.GameObject.SetActive(!isSquad);
        SquadButtons.SetActive(isSquad);
        Rules.SetActive(!isSquad);
        // At some times, races belong to the master league, in which players only use what they own.
        Rules.Get<Text>()!.Value = openRace.IsMasterLeagueRunning
            ? Localize("survival_master_help", SurvivalAwards.RequiredMasterLeagueWins)
            : Localize("survival_rules");
    }

    void SetUpButtons()
    {
        // The inner lambda reads openRace only when the race begins, while the price comes from
        // the pay row.
        PayRow.Show(price => StartRace(() => SurvivalRace.Join(openRace.Kind, price, openRace.IsMasterLeagueRunning)));
        QuickPlayButton.Clicked.SetOnlyListener(() => PlayInSquad(SquadEntry.Quick));
        CreateSquadButton.Clicked.SetOnlyListener(() => PlayInSquad(SquadEntry.Create));
        JoinSquadButton.Clicked.SetOnlyListener(() => PlayInSquad(SquadEntry.Join));
        MasterStonesButton.Clicked.SetOnlyListener(ClaimMasterStones);
        FirstPlaceChestButton.Clicked.SetOnlyListener(ClaimFirstPlaceChest);
        HelpButton.Clicked.SetOnlyListener(static () =>
            ConfirmPopup.Instance.Show(Localize("survival_help"), title: Localize("survival_title"))
        );
    }

    /// <summary>Grants awards that the player has earned earlier, but has not claimed.</summary>
    void GrantAwardsOfClosedRaceKinds()
    {
        // The awards are already marked as claimed when the list comes back, so a later Show does
        // not pay them again that day. An empty list opens no popup.
        if (SurvivalAwards.ClaimClosedRaceKinds(openRace.Kind) is { Ids.Count: > 0 } earned)
            RewardPopup.Instance.Show(earned, Localize("reward_earned_before"));
    }

    /// <summary>
    /// Hiding happens inside the callback, so the popup stays open if the gate does not let the
    /// player start.
    /// </summary>
    void StartRace(Action begin) =>
        MatchGate.StartIfAllowed(() =>
        {
            Hide();
            begin();
        });

    void PlayInSquad(SquadEntry entry)
    {
        SoundManager.PlayClick();
        // Keeps the race that was on screen for both callbacks, even if openRace is replaced
        // meanwhile. If that race has run out by the time the player returns, UpdateTimes notices
        // and requests a new one.
        OpenRaceInfo race = openRace;
        HideUntilReturn(
            () => SquadEntryPopup.Instance.Show(entry, race.IsMasterLeagueRunning),
            () => Instance.Show(race)
        );
    }

    void UpdateTimes()
    {
        // Any one of these makes the screen outdated: the race type closes, the master league
        // starts or ends, or the day used for pricing is over.
        bool isOutdated =
            openRace.TimeLeft <= TimeSpan.Zero
            || openRace.TimeToMasterSwitch <= TimeSpan.Zero
            || SurvivalPricing.IsDayOver;
        if (isOutdated)
        {
            // Stops the timer before the request, because otherwise each tick would send another
            // one until the answer arrives. If there is none, the popup stays hidden.
            CancelCalls();
            Hide();
            RequestAndShow();
            return;
        }

        RaceKindText.Value = Localize(SurvivalResultScreen.GetNameKey(openRace.Kind));
        TimeLeftText.Value = Localize("survival_until", EventTime.FormatTimeLeft(openRace.TimeLeft));
        // The same time counts down to the end of the master league while it runs, and to its
        // start otherwise.
        MasterLeagueText.Value = Localize(
            openRace.IsMasterLeagueRunning ? "survival_master_on" : "survival_master_next",
            EventTime.FormatTimeLeft(openRace.TimeToMasterSwitch)
        );
        FreeRacesText.Value = DescribeFreeRaces(SurvivalPricing.GetForToday());
    }

    static string DescribeFreeRaces(SurvivalPricing pricing)
    {
        // Free races left today take precedence. The wait for the next day is shown only when
        // there are none left and tomorrow brings some.
        if (pricing.FreeRacesLeft > 0)
            return Localize("survival_free_left", pricing.FreeRacesLeft);
        if (SurvivalPricing.FreeRacesTomorrow == 0)
            return "";
        TimeSpan untilNextDay = SurvivalPricing.GetNextDayStart() - TrustedTime.Instance.Now;
        return Localize(
            "survival_free_next",
            EventTime.FormatTimeLeft(untilNextDay),
            SurvivalPricing.FreeRacesTomorrow
        );
    }

    void Refresh()
    {
        // Keeps the order of SurvivalAwards.All, which decides which card shows which award.
        SurvivalAward[] awards = [.. SurvivalAwards.All.Where(award => award.Kind == openRace.Kind)];
        for (int i = 0; i < AwardCards.Length; i++)
        {
            // Cards beyond the number of awards are hidden: squad races have two awards, so cards
            // from index 2 on disappear.
            AwardCards[i].GameObject.SetActive(i < awards.Length);
            if (i < awards.Length)
                AwardCards[i].Show(awards[i], Claim);
        }
        // The stored best place starts each day as the last place, so it means something to the
        // player only after a race today.
        BestPlaceText.Value = SurvivalAwards.HasRacedToday(openRace.Kind)
            ? Localize("survival_best", SurvivalAwards.GetBestPlace(openRace.Kind))
            : Localize("survival_no_best");
        // The count is capped, so 12 stored days appear as 10/10.
        DaysInFirstPlaceText.Value = $"{SurvivalAwards.DaysInFirstPlace}/{SurvivalAwards.RequiredDaysInFirstPlace}";
        MasterWinsText.Value = $"{SurvivalAwards.MasterLeagueWinsToday}/{SurvivalAwards.RequiredMasterLeagueWins}";
        MasterRedDot.SetActive(SurvivalAwards.CanClaimMasterLeagueStones);
        FirstPlaceChestRedDot.SetActive(SurvivalAwards.DaysInFirstPlace == SurvivalAwards.RequiredDaysInFirstPlace);
    }

    void Claim(SurvivalAward award)
    {
        SoundManager.PlayClick();
        // Null means either already claimed or not reached. Only the second case gets a message:
        // with a best place of 9, the award for 7 names place 7 as the requirement.
        if (SurvivalAwards.Claim(award) is { } rewards)
            ShowRewards(rewards);
        else if (!award.IsClaimed)
            ToastManager.Instance.Show(Localize("survival_award_needs", award.WorstPlace));
    }

    void ClaimFirstPlaceChest()
    {
        SoundManager.PlayClick();
        // A successful claim sets the stored days back to 0, which the Refresh in ShowRewards
        // makes visible.
        if (SurvivalAwards.ClaimFirstPlaceChest() is { } rewards)
            ShowRewards(rewards);
        else
            ToastManager.Instance.Show(Localize("survival_days_about", SurvivalAwards.RequiredDaysInFirstPlace));
    }

    void ClaimMasterStones()
    {
        SoundManager.PlayClick();
        // Null covers both too few wins and stones already claimed today; either way the player
        // sees the rules of the master league.
        if (SurvivalAwards.ClaimMasterLeagueStones() is { } rewards)
            ShowRewards(rewards);
        else
            ConfirmPopup.Instance.Show(
                Localize("survival_master_help", SurvivalAwards.RequiredMasterLeagueWins),
                title: Localize("survival_master")
            );
    }

    void ShowRewards(RewardList rewards)
    {
        RewardPopup.Instance.Show(rewards);
        // Claiming changes the claimed marks, counters and red dots, so they are read again.
        Refresh();
    }
}
