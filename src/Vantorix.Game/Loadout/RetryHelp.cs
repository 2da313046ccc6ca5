namespace Vantorix.Game;

/// <summary>
/// What helps most against a level that keeps being lost, of what the player can pay: to begin with another ship, or an extra life.
/// The defeat names it, and the loadout marks it.
/// </summary>
sealed record RetryHelp(int Ship)
{
    const int Life = 0;

    /// <summary>The first helps most: ./bench wins, with ship=N and with life.</summary>
    static readonly int[] Ranking = [10, 9, 5, 8, 6, Life, 4];

    public static readonly LoadoutBooster ExtraLife = Array.Find(LoadoutBoosters.All, static booster => booster.Stock == TypeRewardAll.ITEM_LIFE)!;

    public bool IsLife => Ship == Life;

    /// <summary>At the difficulty that is chosen now.</summary>
    public int Gold => PriceOf(Ship);

    /// <summary>Any ship that helps will do.</summary>
    public bool IsTaken => IsLife ? ExtraLife.IsChosen() : Ranking.Contains(ItemManager.startShip + 1);

    /// <summary>The first defeat sends to the hangar, while the ship that begins can be raised there.</summary>
    static int Defeats => UpgradeWP.GoldToRaise(LoadoutBoosters.OwnLastShip) == null ? 1 : 2;

    /// <summary>None on a level that was won before. It costs no more than the level pays, and what the lost battle had already comes last.</summary>
    public static RetryHelp? Find(int level)
    {
        int most = Math.Min(DecodeData.Get(GAMESTATE.GOLD), EndGameGoldManager.LevelToGoldReward(level, 0, 1));
        return level != DecodeData.Get(GAMESTATE.LEVEL) || LevelDifficultController.loseCount < Defeats ? null
            : Ranking.Where(ship => ship == Life ? ExtraLife.IsUnlocked : level >= UILoadout.LevelOfExtraShip).Select(static ship => new RetryHelp(ship))
                .Where(help => help.Gold <= most).OrderBy(static help => help.WasThere).FirstOrDefault();
    }

    /// <summary>The last battle began with it already, or with another ship that helps.</summary>
    bool WasThere => IsLife ? MGEncryptedData.GetInt(ExtraLife.Record!) != 0 : Ranking.Contains(MGEncryptedData.GetInt("RecordItemStartShip") + 1);

    /// <summary>For the battle that was just lost: it began with it, or with a ship that helps more. No loadout remembers one that was lent for it.</summary>
    public bool IsTried => IsLife ? WasThere : Ranking.Take(Array.IndexOf(Ranking, Ship) + 1).Contains(Player.Instance.FirstShip);

    /// <summary>Nothing for what he has.</summary>
    static int PriceOf(int ship) => ship == Life ? ExtraLife.IsFree || ExtraLife.Owned > 0 ? 0 : BoosterPicker.PriceOf(ExtraLife).Gold
        : ExtraShips.IsFree(ship) || ExtraShips.Stock(ship) > 0 ? 0 : ExtraShips.PriceOf(ship);

    public string Words => (IsLife, Gold) switch
    {
        (true, 0) => Say("retry_own_life"),
        (true, _) => Say("retry_life", Number(Gold)),
        (_, 0) => Say("retry_own_ship", UIUpgradeShip.NameOf(Ship, 0)),
        _ => Say("retry_ship", UIUpgradeShip.NameOf(Ship, 0), Number(Gold)),
    };
}
