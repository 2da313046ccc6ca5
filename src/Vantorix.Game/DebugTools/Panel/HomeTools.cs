/*
 * Creates the rows for the home screen and carries out their actions, which grant, raise or reset
 * the player's items and progress. Most buttons call the game's own managers directly, and some
 * then refresh a view or load the home screen so that the change is visible. Typed commands are
 * split into words and parsed with 0 as the fallback, so that a check of the range also rejects
 * text that is not a number. The choice in the board's dropdown is kept in chosenBoardPlace and
 * takes effect through ForcedBoardPlace.
 */
namespace Vantorix.Game;

/// <summary>Controls for the home screen: items that would otherwise take weeks of play.</summary>
static class HomeTools
{
    /// <summary>
    /// The dropdown's option is the index in this list. The entry without a place must stay first,
    /// because chosenBoardPlace starts at 0 and the board would otherwise be forced from the
    /// beginning.
    /// </summary>
    static readonly (string Name, int? Place)[] BoardPlaces =
    [
        ("any", null),
        ("the skin", EventPrizeBoard.MainPlace),
        ("a key piece", 0),
        ("a key", 1),
        ("a golden chest", 7),
    ];
    /// <summary>
    /// Shared by the dropdown and ForcedBoardPlace. As a static field it outlives the panel, which
    /// is why ForcedBoardPlace checks that the panel exists before using it.
    /// </summary>
    static int chosenBoardPlace;

    internal static DevRow[] CreateRows() =>
        [
            DevRow.CreateTextField("Give (GOLD 500)", static () => "", GrantByName),
            DevRow.CreateButtons(
                ("Festival +100", static () => EventCounters.AddTokens(100)),
                ("Battle pass +100", static () => BattlePassManager.AddExperience(100)),
                ("Piggy bank +50", static () => EventCounters.AddWaitingPiggyBankExperience(50))
            ),
            DevRow.CreateButtons(
                ("Match points +20", AddMatchPoints),
                ("Weekly hunt +1000", static () => HuntProgress.AddItems(1000))
            ),
            DevRow.CreateButtons(("Festival board: 10 turns", AddBoardTurns)),
            DevRow.CreateDropdown(
                "Board lands on",
                BoardPlaces.Select(static place => place.Name),
                static () => chosenBoardPlace,
                static place => chosenBoardPlace = place
            ),
            DevRow.CreateButtons(
                ("Talents +1", RaiseTalents),
                ("Reset talents", ResetTalents),
                ("No pilots", RemoveAllPilots)
            ),
            DevRow.CreateButtons(
                ("All techs", static () => SetAllTechs(true)),
                ("No techs", static () => SetAllTechs(false))
            ),
            DevRow.CreateButtons(
                (
                    "Pilot XP +50",
                    static () => ForEachPilot(static pilot => PilotManager.AddExperience(pilot, 50, null))
                ),
                ("Pilot energy -5", static () => ForEachPilot(static pilot => PilotManager.AddEnergy(pilot, -5, 0)))
            ),
            DevRow.CreateButtons(
                ("Golden parts +1", AddGoldenParts),
                ("Reset golden parts", static () => GoldenShipStock.ResetStock())
            ),
            DevRow.CreateButtons(
                ("All expert items", ExpertTools.GrantAll),
                ("No expert items", ExpertTools.RemoveAll),
                ("Log item texts", ExpertTools.LogDescriptions)
            ),
            DevRow.CreateTextField("Expert XP (SHIP N)", static () => "", ExpertTools.AddExperience),
            DevRow.CreateTextField("Attempts (LEVEL N)", static () => "", SetTries),
            DevRow.CreateButtons(
                ("Show star limits", ShowStarLimits),
                ("Rating dialog", static () => RateGamePopup.Instance.Show(null))
            ),
            .. SaleTools.CreateRows(),
            DevRow.CreateButtons(
                ("Missions +1000", AddMissionProgress),
                ("Reset spins", LuckyWheelSpins.ResetToday),
                ("Reset matrix", RenewMatrix)
            ),
        ];

    /// <summary>Grants any reward by its name, such as "GOLD 500".</summary>
    public static void GrantByName(string text)
    {
        // Needs at least one word, and an empty field does nothing.
        if (TypedText.SplitWords(text) is not [var name, .. var rest])
            return;
        // Parsing alone is not enough: IsDefined rejects values that the enum does not name, and
        // None is a defined value that grants nothing useful.
        bool isKnown = StoredNames.TryParse(name, out RewardType id) && Enum.IsDefined(id) && id != RewardType.None;
        // "GOLD" grants 1 and "GOLD 500" grants 500. "GOLD x" gives 0 and is refused below. With
        // more than one word after the name, the pattern does not match and the amount is 1.
        int amount = rest is [var number] ? TypedText.ParseNumberOr(number, 0) : 1;
        if (!isKnown || amount <= 0)
        {
            ToastManager.Instance.Show($"Unknown item or amount: {text}");
            return;
        }
        RewardType granted = Rewards.Grant(id, amount, TransactionSource.Cheat, null);
        // Names the type that Grant returned, not the one that was typed.
        ToastManager.Instance.Show($"{granted}: {amount}");
    }

    /// <summary>Where the next turns of the festival's board land. Null for a random place.</summary>
    public static int? ForcedBoardPlace => DevPanel.Instance.Exists() ? BoardPlaces[chosenBoardPlace].Place : null;

    static void AddBoardTurns()
    {
        EventPrizeBoard.CountTurns(10);
        // The board's view may not exist at this moment. The turns are counted either way.
        GameObject.FindFirst<EventPrizeBoardView>()?.Refresh();
    }

    static void AddMatchPoints()
    {
        // The total and today's points are recorded separately, so both have to grow by the same
        // 20.
        ProtectedData.Set(SaveKeys.PvpPoints, ProtectedData.Get(SaveKeys.PvpPoints) + 20);
        MatchRecords.AddPointsToday(20);
    }

    /// <summary>Raises every trained talent by one level.</summary>
    static void RaiseTalents()
    {
        // Goes through the trained talents only, so an untrained one stays at its level.
        foreach (TalentId talent in TalentLevels.Trained)
            TalentLevels.Raise(talent, TalentSource.None, null);
    }

    static void ResetTalents()
    {
        // Covers each value of the enum and not just the trained talents, setting the level to 0
        // directly instead of lowering it step by step.
        foreach (TalentId talent in Enum.GetValues<TalentId>())
            TalentLevels.Set(talent, 0, TalentSource.None, null);
    }

    /// <summary>
    /// Completes or resets the tech tree. Returns to the home screen, because an open tree would not show the change.
    /// </summary>
    public static void SetAllTechs(bool complete)
    {
        if (complete)
            TechProgress.CompleteAll();
        else
            TechProgress.ResetAll();
        LoadingOverlay.LoadScene("Home");
    }

    /// <summary>Makes a change to each owned pilot.</summary>
    static void ForEachPilot(Action<int> change)
    {
        // Pilots are numbered from 1 to PilotCount, inclusive. Those that are not owned are passed
        // over, so the change never reaches them.
        for (int pilot = 1; pilot <= GameNumbers.PilotCount; pilot++)
        {
            bool isOwned = PilotManager.IsOwned(pilot);
            if (isOwned)
                change(pilot);
        }
        // Runs once after the loop, so the popups are refreshed when all pilots have been changed.
        PilotPopups.Refresh();
    }

    /// <summary>Adds one golden chest, one key, one key piece and one of each golden part.</summary>
    static void AddGoldenParts()
    {
        GoldenShipStock.AddChests(1, TransactionSource.Cheat, null);
        GoldenShipStock.AddKeys(1, TransactionSource.Cheat, null);
        GoldenShipStock.AddKeyPieces(1, TransactionSource.Cheat, null);
        // PartsPerShip is indexed by the ship's number without an offset. A ship with 4 parts gets
        // one each of the parts 1 to 4.
        for (int ship = 1; ship <= GoldenShipWorkshop.ShipsWithParts; ship++)
        {
            for (int part = 1; part <= GoldenShipStock.PartsPerShip[ship]; part++)
                GoldenShipStock.AddParts(ship, part, 1, TransactionSource.Cheat, null);
        }
    }

    /// <summary>
    /// Removing ownership is not enough, because squads, the captain and the co-pilots' seats are
    /// stored separately. They are cleared here too, so that none of them still refers to a removed
    /// pilot.
    /// </summary>
    static void RemoveAllPilots()
    {
        for (int pilot = 1; pilot <= GameNumbers.PilotCount; pilot++)
            PilotManager.SetOwned(pilot, false, PilotSource.Force, null);
        for (int squad = 1; squad <= GameNumbers.PilotSquadCount; squad++)
            PilotManager.SetSquadUnlocked(squad, false);
        // Pilot numbers start at 1, so 0 refers to no pilot. The same value empties the seats
        // below.
        PilotManager.SetCaptain(0);
        foreach (int seat in new[] { 1, 2 })
        {
            // Each seat is emptied before it is locked.
            PilotManager.SetCoPilot(seat, 0);
            PilotManager.SetCoPilotSeatUnlocked(seat, false);
        }
    }

    static void AddMissionProgress()
    {
        // Each track gets the full 1000, not a share of it.
        foreach (MissionTrackKind kind in MissionTrack.Kinds)
            MissionTrack.AddProgress(kind, 1000);
    }

    /// <summary>Ends the matrix's countdown and restores its daily turns. An open board updates by itself.</summary>
    static void RenewMatrix()
    {
        MatrixBoard.PaidTurns = MatrixBoard.PaidTurnsPerDay;
        // An end time equal to the current time leaves nothing to wait for. It is taken from
        // TrustedTime, not from the device's clock directly.
        PlayerValues.WriteTimestamp(SaveKeys.MatrixCooldownEnd, TrustedTime.Instance.Now);
    }

    /// <summary>
    /// Sets the number of tries that a level took, by which the game estimates the player's skill. The text consists of
    /// the level and the number.
    /// </summary>
    static void SetTries(string text)
    {
        // Requires exactly two words. Other input is dropped without a message.
        if (TypedText.SplitWords(text) is not [var levelText, var triesText])
            return;
        int level = TypedText.ParseNumberOr(levelText, 0);
        // A negative number or other text counts as 0 tries: "12 -3" stores 0 for level 12.
        int tries = Math.Max(0, TypedText.ParseNumberOr(triesText, 0));
        // A level that could not be parsed is 0 and fails this check, so nothing is stored for it.
        if (level is > 0 and <= GameNumbers.CampaignLevelCount)
            CampaignRecords.SetTriesBeforeFirstWin(level, tries);
    }

    /// <summary>Shows up to which level the player's stars unlock the harder difficulties.</summary>
    static void ShowStarLimits()
    {
        int stars = CampaignRecords.CountAllStars();
        int lastHard = GetLastLevel(Difficulties.Hard);
        int lastCrazy = GetLastLevel(Difficulties.Crazy);
        ToastManager.Instance.Show($"{stars} stars: hard up to level {lastHard}, crazy up to {lastCrazy}");

        // Counts up from level 1 and stops at the first level that needs more stars than the
        // player has; later levels are not considered. With 6 stars and requirements of 0, 5 and
        // 9, the result is 2. If even level 1 needs more, LastOrDefault gives 0.
        int GetLastLevel(int difficulty) =>
            Enumerable
                .Range(1, GameNumbers.CampaignLevelCount)
                .TakeWhile(level => StarRequirement.GetRequiredStars(level, difficulty) <= stars)
                .LastOrDefault();
    }
}
