using System.Globalization;

namespace Vantorix.Game;

// Controls for the home screen: items and offers that would otherwise take weeks of play.
public partial class MGDebugHotkey
{
    /// <summary>No sale has been shown yet.</summary>
    const int NoneShown = -1;

    int lastSale = NoneShown;
    int lastGreatSale = NoneShown;

    DevControl[] HomeControls() =>
        [
            DevControl.TextField("Give (GOLD 500)", static () => "", Give),
            DevControl.Buttons(
                ("Festival +100", static () => ItemManager.AddSubEventCoin(100)),
                ("Battle pass +100", static () => BattlePassManager.AddBattlePassEXP(100)),
                ("Piggy bank +50", static () => ItemManager.AddPiggyEXPEarned(50))
            ),
            DevControl.Buttons(
                ("Match points +20", AddMatchPoints),
                ("Weekly hunt +1000", static () => ItemManager.AddItemWeeklyQuest(1000))
            ),
            DevControl.Buttons(("Festival board: 10 turns", AddBoardTurns)),
            DevControl.Dropdown(
                "Board lands on",
                BoardPlaces.Select(static place => place.Name),
                static () => boardPlace,
                static place => boardPlace = place
            ),
            DevControl.Buttons(("Talents +1", AddTalents), ("Reset talents", ClearTalents), ("No pilots", ClearPilots)),
            DevControl.Buttons(("All techs", static () => SetTechs(true)), ("No techs", static () => SetTechs(false))),
            DevControl.Buttons(
                ("Pilot XP +50", static () => ForEachPilot(static pilot => PilotManager.AddPilotEXP(pilot, 50, null))),
                (
                    "Pilot energy -5",
                    static () => ForEachPilot(static pilot => PilotManager.AddPilotEnergy(pilot, -5, 0))
                )
            ),
            DevControl.Buttons(
                ("Golden parts +1", AddGolden),
                ("Reset golden parts", static () => HextechManager.ResetStock(TypeHextechShip.GOLDEN))
            ),
            DevControl.Buttons(
                ("All expert items", static () => SetExperts(true)),
                ("No expert items", static () => SetExperts(false)),
                ("Log item texts", LogExperts)
            ),
            DevControl.TextField("Expert XP (SHIP N)", static () => "", AddExpertExperience),
            DevControl.TextField("Attempts (LEVEL N)", static () => "", SetTries),
            DevControl.Buttons(
                ("Show star limits", ShowStarLimits),
                ("Rating dialog", static () => DialogRateGame.Instance.Show(null))
            ),
            DevControl.Buttons(("Next sale", ShowNextSale), ("Next big sale", ShowNextGreatSale)),
            DevControl.Buttons(
                ("Log 20 days of sales", static () => LogSales(20)),
                ("Log 100 days", static () => LogSales(100))
            ),
            DevControl.Buttons(
                ("Missions +1000", AddMissions),
                ("Reset spins", ItemManager.ResetSpinRemainToday),
                ("Reset matrix", RenewMatrix)
            ),
        ];

    static string[] SplitWords(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Grants any reward by its name, such as "GOLD 500".</summary>
    public static void Give(string text)
    {
        if (SplitWords(text) is not [var name, .. var rest])
            return;
        bool isKnown =
            Enum.TryParse(name, ignoreCase: true, out TypeRewardAll id)
            && Enum.IsDefined(id)
            && id != TypeRewardAll.NONE;
        int amount = rest is [var number] ? ParseNumberOr(number, 0) : 1;
        if (!isKnown || amount <= 0)
        {
            ToastManager.instance.Show($"Unknown item or amount: {text}");
            return;
        }
        TypeRewardAll granted = Rewards.Grant(id, amount, TransactionSource.Cheat, null);
        ToastManager.instance.Show($"{granted}: {amount}");
    }

    static readonly (string Name, int? Place)[] BoardPlaces =
    [
        ("any", null),
        ("the skin", EventMatrix.Main),
        ("a key piece", 0),
        ("a key", 1),
        ("a golden chest", 7),
    ];

    static int boardPlace;

    /// <summary>Where the next turns of the festival's board land. Null for a random place.</summary>
    public static int? ForcedBoardPlace => instance.IsAlive() ? BoardPlaces[boardPlace].Place : null;

    static void AddBoardTurns()
    {
        EventMatrix.CountTurns(10);
        GameObject.FindFirst<BigEventMatrix>()?.Refresh();
    }

    static void AddMatchPoints()
    {
        DecodeData.Set(SaveKeys.PVP_POINT, DecodeData.Get(SaveKeys.PVP_POINT) + 20);
        ItemManager.AddTodayPvPPoint(20);
    }

    /// <summary>Raises every talent by one level, except for the last one, the start power.</summary>
    static void AddTalents()
    {
        for (int talent = 0; talent < GameNumbers.MAX_TALENT - 1; talent++)
            ItemManager.AddTalentLevel((TalentID)talent, TalentSource.NONE, null);
    }

    static void ClearTalents()
    {
        for (int talent = 0; talent < GameNumbers.MAX_TALENT; talent++)
            ItemManager.SetTalentLevel((TalentID)talent, 0, TalentSource.NONE, null);
    }

    /// <summary>
    /// Completes or resets the tech tree. Returns to the home screen, because an open tree would not show the change.
    /// </summary>
    public static void SetTechs(bool complete)
    {
        TechManager.SetAll(complete);
        WaitScene.LoadScene("Home");
    }

    static void ForEachPilot(Action<int> change)
    {
        foreach (
            int pilot in Enumerable
                .Range(1, GameNumbers.MAX_PILOT)
                .Where(static pilot => PilotManager.GetPilotUnlock(pilot) == 1)
        )
            change(pilot);
        UIPilotForce.RefreshAll();
    }

    /// <summary>Adds one golden chest, one key, one key piece and one of each golden part.</summary>
    static void AddGolden()
    {
        HextechManager.AddHextechChest(1, TransactionSource.Cheat, null, TypeHextechShip.GOLDEN);
        HextechManager.AddHextechKey(1, TransactionSource.Cheat, null);
        HextechManager.AddHextechKeyPiece(1, TransactionSource.Cheat, null);
        for (int ship = 0; ship < HextechWorkshop.ShipsWithParts; ship++)
        {
            for (int part = 0; part < HextechManager.totalPart[ship]; part++)
                HextechManager.AddHextechPart(ship, part, 1, TransactionSource.Cheat, null, TypeHextechShip.GOLDEN);
        }
    }

    static void ClearPilots()
    {
        for (int pilot = 1; pilot <= GameNumbers.MAX_PILOT; pilot++)
            PilotManager.SetPilotUnlock(pilot, 0, PilotSource.Force, null);
        for (int squad = 1; squad <= GameNumbers.MAX_PILOT_SQUAD; squad++)
            PilotManager.SetSquadUnlock(squad, 0);
        PilotManager.SetPilotUsing(0);
        foreach (int seat in new[] { 1, 2 })
        {
            PilotManager.SetCoPilotUsing(seat, 0);
            PilotManager.SetCoPilotUnlock(seat, 0);
        }
    }

    static void AddMissions()
    {
        for (int kind = 0; kind < OnlineQuestManager.Kinds; kind++)
            OnlineQuestManager.AddProgress(kind, 1000);
    }

    /// <summary>Ends the matrix's countdown and restores its daily turns. An open board updates by itself.</summary>
    static void RenewMatrix()
    {
        MatrixBoard.PaidTurns = MatrixBoard.TurnsPerDay;
        ItemManager.WriteTimestamp(SaveKeys.COUNT_DOWN_MATRIX, TrustedTime.Instance.Now);
    }

    /// <summary>
    /// Sets the number of attempts that a level took, by which the game estimates the player's skill. The text consists
    /// of the level and the number.
    /// </summary>
    static void SetTries(string text)
    {
        if (SplitWords(text) is not [var levelText, var triesText])
            return;
        int level = ParseNumberOr(levelText, 0);
        int tries = Math.Max(0, ParseNumberOr(triesText, 0));
        if (level is > 0 and <= GameNumbers.MAX_LEVEL)
            ItemManager.SetFirstWinLevel(level, tries);
    }

    /// <summary>Shows up to which level the player's stars unlock the harder difficulties.</summary>
    static void ShowStarLimits()
    {
        int stars = ItemManager.GetAllCurrentStar();
        int LastLevel(int difficulty) =>
            Enumerable
                .Range(1, GameNumbers.MAX_LEVEL)
                .TakeWhile(level => StarRequirement.Required(level, difficulty) <= stars)
                .LastOrDefault();
        ToastManager.instance.Show($"{stars} stars: hard up to level {LastLevel(1)}, crazy up to {LastLevel(2)}");
    }

    /// <summary>Shows the next pack that can be the offer of the day.</summary>
    void ShowNextSale()
    {
        string[] packs = [.. SaleOfTheDay.Skus];
        lastSale = (lastSale + 1) % packs.Length;
        UIOffer.Show(new Offer(packs[lastSale]));
    }

    void ShowNextGreatSale()
    {
        int[] kinds = [.. BestSale.Kinds];
        lastGreatSale = (lastGreatSale + 1) % kinds.Length;
        long start = TrustedTime.Instance.UtcNow.AddHours(-2).ToBinary();
        BestSale.StartSale(
            new()
            {
                outOfDate = start.ToString(CultureInfo.InvariantCulture),
                type = kinds[lastGreatSale],
                totalDaySale = 3,
            }
        );
        UIBestSale.Show();
    }

    /// <summary>
    /// Logs the packs that the sale would offer on the coming days. The player's data is restored afterwards.
    /// </summary>
    public static void LogSales(int days)
    {
        string savedData = MGEncryptedData.GetDataString();
        SalePackType shownPack = ItemManager.showedPack;
        for (int day = 1; day <= days; day++)
        {
            ItemManager.AddDaySaleNew();
            Log.Info($"Sale on day {ItemManager.GetDaySaleNew()}: {ItemManager.GetSalePackRandom()}");
        }
        ItemManager.showedPack = shownPack;
        MGEncryptedData.SetDataString(savedData);
        ToastManager.instance.Show($"The log now lists {days} days");
    }
}
