namespace Vantorix.Game;

// The home screen, for who has no weeks to play: what a player gathers, and what he is offered.
public partial class MGDebugHotkey
{
    const int AsStored = -1;

    int saleShown = AsStored, greatSaleShown = AsStored;

    DevControl[] HomeControls() =>
    [
        DevControl.Type("Give (GOLD 500)", static () => "", Give),
        DevControl.Press(("Hunt +1000", static () => ItemManager.AddItemWeeklyQuest(1000)), ("Pass +100", static () => BattlePassManager.AddBattlePassEXP(100)), ("Piggy +50", static () => ItemManager.AddPiggyEXPEarned(50))),
        DevControl.Press(("Match points +20", AddMatchPoints), ("Festival +100", static () => ItemManager.AddSubEventCoin(100))),
        DevControl.Press(("10 turns more on the festival's board", AddTurnsOfBoard)),
        DevControl.Choose("It lands on", BoardPlaces.Select(static place => place.Name), static () => boardPlace, static to => boardPlace = to),
        DevControl.Press(("Talents +1", AddTalents), ("Talents 0", ClearTalents), ("No pilots", ClearPilots)),
        DevControl.Press(("All techs", static () => SetTechs(true)), ("No techs", static () => SetTechs(false))),
        DevControl.Press(("Pilots +50", static () => EachPilot(static pilot => PilotManager.AddPilotEXP(pilot, 50, null))), ("Pilots tired", static () => EachPilot(static pilot => PilotManager.AddPilotEnergy(pilot, -5, 0)))),
        DevControl.Press(("Golden +1", AddGolden), ("Golden 0", static () => HextechManager.ResetStock(TypeHextechShip.GOLDEN))),
        DevControl.Press(("All experts", static () => SetExperts(true)), ("No experts", static () => SetExperts(false)), ("What they say", TellExperts)),
        DevControl.Type("Learns (SHIP N)", static () => "", Teach),
        DevControl.Type("Tries (LEVEL N)", static () => "", SetTries),
        DevControl.Press(("What stars open", TellStars), ("Ask for stars", static () => DialogRateGame.Instance.Show(null))),
        DevControl.Press(("Next sale", ShowNextSale), ("Next great sale", ShowNextGreatSale)),
        DevControl.Press(("20 days of sales", static () => TellSales(20)), ("100 days", static () => TellSales(100))),
        DevControl.Press(("Missions +1000", AddMissions), ("Spins anew", ItemManager.ResetSpinRemainToday), ("Matrix anew", RenewMatrix)),
    ];

    static string[] Words(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Anything that the game can grant, by its name.</summary>
    public static void Give(string text)
    {
        if (Words(text) is not [var name, .. var rest])
            return;
        bool isKnown = Enum.TryParse(name, ignoreCase: true, out TypeRewardAll id) && Enum.IsDefined(id) && id != TypeRewardAll.NONE;
        int amount = rest is [var number] ? NumberOr(number, 0) : 1;
        ToastManager.instance.Show(isKnown && amount > 0 ? $"{Rewards.Grant(id, amount, TransactionSource.Cheat, null)}: {amount}" : $"{text}: nothing of that name, or no number");
    }

    static readonly (string Name, int? Place)[] BoardPlaces = [("any", null), ("the skin", EventMatrix.Main), ("a key piece", 0), ("a key", 1), ("a golden chest", 7)];

    static int boardPlace;

    /// <summary>Where the turns of the festival's board land; none for wherever chance will have it.</summary>
    public static int? PlaceOnBoard => instance.IsAlive() ? BoardPlaces[boardPlace].Place : null;

    static void AddTurnsOfBoard()
    {
        EventMatrix.CountTurns(10);
        GameObject.FindFirst<BigEventMatrix>()?.Refresh();
    }

    static void AddMatchPoints()
    {
        DecodeData.Set(GAMESTATE.PVP_POINT, DecodeData.Get(GAMESTATE.PVP_POINT) + 20);
        ItemManager.AddTodayPvPPoint(20);
    }

    /// <summary>One more of each but the last, the start power.</summary>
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

    /// <summary>A tree that lies open tells nothing of it, so the way leads home.</summary>
    public static void SetTechs(bool isAll)
    {
        TechManager.SetAll(isAll);
        WaitScene.LoadScene("Home");
    }

    static void EachPilot(Action<int> change)
    {
        foreach (int pilot in Enumerable.Range(1, GameNumbers.MAX_PILOT).Where(static pilot => PilotManager.GetPilotUnlock(pilot) == 1))
            change(pilot);
        UIPilotForce.RefreshAll();
    }

    /// <summary>One chest, one key and one of each part more.</summary>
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

    /// <summary>A board that lies open changes as after its hour.</summary>
    static void RenewMatrix()
    {
        MatrixBoard.PaidTurns = MatrixBoard.TurnsADay;
        ItemManager.WriteTimestamp(GAMESTATE.COUNT_DOWN_MATRIX, TrustedTime.Instance.Now);
    }

    /// <summary>After how many tries a level was won: the skill of a player goes by that.</summary>
    static void SetTries(string text)
    {
        if (Words(text) is [var level, var tries] && NumberOr(level, 0) is > 0 and <= GameNumbers.MAX_LEVEL and var number)
            ItemManager.SetFirstWinLevel(number, Math.Max(0, NumberOr(tries, 0)));
    }

    /// <summary>The last level whose harder difficulties the stars open.</summary>
    static void TellStars()
    {
        int stars = ItemManager.GetAllCurrentStar();
        int Last(int difficulty) => Enumerable.Range(1, GameNumbers.MAX_LEVEL).TakeWhile(level => StarGate.Required(level, difficulty) <= stars).LastOrDefault();
        ToastManager.instance.Show($"{stars} stars: hard up to level {Last(1)}, crazy up to {Last(2)}");
    }

    /// <summary>Each pack that can be the offer of the day.</summary>
    void ShowNextSale()
    {
        string[] packs = [.. SaleOfTheDay.Skus];
        saleShown = (saleShown + 1) % packs.Length;
        UIOffer.Show(new Offer(packs[saleShown]));
    }

    void ShowNextGreatSale()
    {
        int[] kinds = [.. BestSale.Kinds];
        greatSaleShown = (greatSaleShown + 1) % kinds.Length;
        BestSale.Take(new() { outOfDate = TrustedTime.Instance.UtcNow.AddHours(-2).ToBinary().ToString(System.Globalization.CultureInfo.InvariantCulture), type = kinds[greatSaleShown], totalDaySale = 3 });
        UIBestSale.Show();
    }

    /// <summary>Which packs the coming days would bring. The player's own days stay as they are.</summary>
    public static void TellSales(int days)
    {
        string before = MGEncryptedData.GetDataString();
        SalePackType today = ItemManager.showedPack;
        for (int day = 1; day <= days; day++)
        {
            ItemManager.AddDaySaleNew();
            Log.Info($"Sale on day {ItemManager.GetDaySaleNew()}: {ItemManager.GetSalePackRandom()}");
        }
        ItemManager.showedPack = today;
        MGEncryptedData.SetDataString(before);
        ToastManager.instance.Show($"{days} days are in the log");
    }
}
