/*
 * Bundles the four names under which one payment is reported, so that a caller passes a single
 * value whichever currency is spent. The shared instances are immutable and are created once, in
 * the order in which they are written. Several are copies of an earlier one made with "with", so a
 * copy must stay below its base: above it, the base would still be null and the type would fail to
 * initialise. Exchanges get their purpose from a method instead, because their crystal name
 * depends on the kind of trade.
 */
namespace Vantorix.Game;

/// <summary>
/// What the player pays for. The statistics name it differently for gold, crystals and pieces, and the transaction log
/// has yet another name. This record holds these names together. Where a name is missing, a similar one is used: a new
/// drone, for example, counts as a ship if it costs crystals.
/// </summary>
/// <param name="Pieces">The type also has names for where pieces come from. Here, it is what they are spent on.</param>
public sealed record PaymentPurpose(GoldUse Gold, CrystalUse Crystals, PieceSource Pieces, TransactionSource Source)
{
    /// <summary>
    /// Base of ExpertRank, Evolve and Promotion. A change to its crystal or piece name reaches all
    /// three, and a change to its gold name reaches the latter two, but each sets a source of its
    /// own.
    /// </summary>
    public static readonly PaymentPurpose ShipUpgrade = new(
        GoldUse.UpgradeSpaceship,
        CrystalUse.UpdateSpaceShip,
        PieceSource.UpgradeShip,
        TransactionSource.UpgradeShip
    );
    public static readonly PaymentPurpose NewShip = new(
        GoldUse.Ship,
        CrystalUse.BuyShip,
        PieceSource.UnlockShip10,
        TransactionSource.BuyShip
    );
    /// <summary>
    /// Differs from NewShip only when pieces are spent; gold, crystals and the source are reported
    /// as for any new ship.
    /// </summary>
    public static readonly PaymentPurpose MergedShip = NewShip with { Pieces = PieceSource.MergeShip };
    public static readonly PaymentPurpose NewSkin = new(
        GoldUse.SpaceSkin,
        CrystalUse.SpaceSkin,
        PieceSource.UnlockShipSkin,
        TransactionSource.SpaceSkin
    );
    public static readonly PaymentPurpose SkinUpgrade = new(
        GoldUse.UpgradeSkin,
        CrystalUse.UpgradeSkin,
        PieceSource.UpgradeShipSkin,
        TransactionSource.ShipSkin
    );
    public static readonly PaymentPurpose NewDrone = new(
        GoldUse.UpgradeMiniShip,
        CrystalUse.BuyShip,
        PieceSource.UnlockDrone,
        TransactionSource.Drone
    );
    /// <summary>
    /// Keeps the gold name, crystal name and source of NewDrone, so only payments in pieces tell an
    /// upgrade from a new drone.
    /// </summary>
    public static readonly PaymentPurpose DroneUpgrade = NewDrone with { Pieces = PieceSource.UpgradeDrone };
    /// <summary>
    /// Shares its crystal and piece names with DroneUpgrade; the gold name and the source set the
    /// two apart.
    /// </summary>
    public static readonly PaymentPurpose DroneSkinUpgrade = new(
        GoldUse.UpgradeDroneSkin,
        CrystalUse.BuyShip,
        PieceSource.UpgradeDrone,
        TransactionSource.DroneSkin
    );
    public static readonly PaymentPurpose Talent = new(
        GoldUse.Talent,
        CrystalUse.Talent,
        PieceSource.None,
        TransactionSource.Talent
    );
    /// <summary>
    /// Crystals spent here are reported under the same name as those for Talent, so only the source
    /// separates the two in that currency.
    /// </summary>
    public static readonly PaymentPurpose Fusion = new(
        GoldUse.Fusion,
        CrystalUse.Talent,
        PieceSource.StoneFusion,
        TransactionSource.Fusion
    );
    /// <summary>
    /// With no source, just like Revive and Booster, this purpose can be told from those two only
    /// by its currency names.
    /// </summary>
    public static readonly PaymentPurpose Pilot = new(
        GoldUse.ItemInGame,
        CrystalUse.Pilot,
        PieceSource.None,
        TransactionSource.None
    );
    public static readonly PaymentPurpose MatrixTurn = new(
        GoldUse.ItemInGame,
        CrystalUse.RunMatrix,
        PieceSource.None,
        TransactionSource.Matrix
    );
    public static readonly PaymentPurpose MatrixTurns = MatrixTurn with { Crystals = CrystalUse.RunMatrixMulti };
    /// <summary>
    /// Replaces the source as well as the crystal name, whereas MatrixTurns keeps the source of a
    /// single turn.
    /// </summary>
    public static readonly PaymentPurpose MatrixOffer = MatrixTurn with
    {
        Crystals = CrystalUse.BuyMatrixEndgame,
        Source = TransactionSource.MatrixEndGame,
    };
    public static readonly PaymentPurpose Challenge = new(
        GoldUse.DailyChallenge,
        CrystalUse.DailyChallenge,
        PieceSource.None,
        TransactionSource.DailyChalenge
    );
    public static readonly PaymentPurpose Revive = new(
        GoldUse.Relife,
        CrystalUse.Relife,
        PieceSource.None,
        TransactionSource.None
    );
    /// <summary>
    /// Crystals and pieces still count as a ship upgrade; gold and the source have names of their
    /// own.
    /// </summary>
    public static readonly PaymentPurpose ExpertRank = ShipUpgrade with
    {
        Gold = GoldUse.RankUp,
        Source = TransactionSource.UpShip,
    };
    /// <summary>
    /// Only the source differs from ShipUpgrade, so statistics by currency show both as the same
    /// use.
    /// </summary>
    public static readonly PaymentPurpose Evolve = ShipUpgrade with { Source = TransactionSource.EvolveShip };
    public static readonly PaymentPurpose TalentCard = new(
        GoldUse.Card,
        CrystalUse.Card,
        PieceSource.None,
        TransactionSource.Card
    );
    public static readonly PaymentPurpose Booster = new(
        GoldUse.ItemInGame,
        CrystalUse.ItemInGame,
        PieceSource.None,
        TransactionSource.None
    );
    public static readonly PaymentPurpose Rent = new(
        GoldUse.Ship,
        CrystalUse.Rent,
        PieceSource.None,
        TransactionSource.RentShip
    );
    /// <summary>
    /// Gold is reported as for NewSkin, while crystals and the source carry the live event names.
    /// </summary>
    public static readonly PaymentPurpose WeeklySkin = new(
        GoldUse.SpaceSkin,
        CrystalUse.LiveOps,
        PieceSource.None,
        TransactionSource.LiveOps
    );
    public static readonly PaymentPurpose Promotion = ShipUpgrade with { Source = TransactionSource.Promotion };
    public static readonly PaymentPurpose BattlePass = new(
        GoldUse.ItemInGame,
        CrystalUse.BattlePass,
        PieceSource.BattlePass,
        TransactionSource.BattlePass
    );
    public static readonly PaymentPurpose DroneEvent = new(
        GoldUse.ItemInGame,
        CrystalUse.MiniEventDrone,
        PieceSource.None,
        TransactionSource.MiniEvent
    );
    public static readonly PaymentPurpose BossEvent = new(
        GoldUse.ItemInGame,
        CrystalUse.MiniEventBoss,
        PieceSource.None,
        TransactionSource.MiniEventBoss
    );
    /// <summary>
    /// Keeps the source of DroneEvent, so the crystal name alone separates the two; BossEvent has
    /// its own source.
    /// </summary>
    public static readonly PaymentPurpose StoneEvent = DroneEvent with { Crystals = CrystalUse.MiniEventStone };
    public static readonly PaymentPurpose BossRush = new(
        GoldUse.ItemInGame,
        CrystalUse.BossRush,
        PieceSource.None,
        TransactionSource.BossRush
    );
    public static readonly PaymentPurpose Arena = new(
        GoldUse.ItemInGame,
        CrystalUse.PvPArena,
        PieceSource.None,
        TransactionSource.PvPArena
    );
    public static readonly PaymentPurpose Tournament = new(
        GoldUse.Tournament,
        CrystalUse.Tournament,
        PieceSource.None,
        TransactionSource.Tournament
    );

    /// <summary>
    /// Builds a new instance on each call, but records compare by value, so two results for the
    /// same kind are equal. Gold, for example, gives ItemInGame, ExchangeGold, None and Exchange.
    /// Any kind other than Gold and Item falls to ExchangeMatrix, so a kind added to the enum is
    /// reported as that until it gets its own case.
    /// </summary>
    public static PaymentPurpose CreateForExchange(CrystalTradeKind kind) =>
        new(
            GoldUse.ItemInGame,
            kind switch
            {
                CrystalTradeKind.Gold => CrystalUse.ExchangeGold,
                CrystalTradeKind.Item => CrystalUse.ExchangeItem,
                _ => CrystalUse.ExchangeMatrix,
            },
            PieceSource.None,
            TransactionSource.Exchange
        );
}
