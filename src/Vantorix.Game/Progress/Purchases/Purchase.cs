namespace Vantorix.Game;

/// <summary>A price in one or more currencies, all paid at once.</summary>
public readonly record struct Price(
    int Gold = 0,
    int Crystals = 0,
    int Pieces = 0,
    int Orbs = 0,
    int Stones = 0,
    int StoneKind = 0,
    int Tickets = 0
)
{
    /// <summary>Adds two prices. If both contain stones, these must be of the same kind.</summary>
    public static Price operator +(Price left, Price right) =>
        new(
            left.Gold + right.Gold,
            left.Crystals + right.Crystals,
            left.Pieces + right.Pieces,
            left.Orbs + right.Orbs,
            left.Stones + right.Stones,
            Math.Max(left.StoneKind, right.StoneKind),
            left.Tickets + right.Tickets
        );

    /// <summary>The price as text, for a confirmation question.</summary>
    public string Text =>
        string.Join(
            ", ",
            new (TypeRewardAll Id, int Amount)[]
            {
                (TypeRewardAll.GOLD, Gold),
                (TypeRewardAll.CRYSTAL, Crystals),
                (TypeRewardAll.PIECE, Pieces),
                (TypeRewardAll.OVERLOAD_BALL, Orbs),
                (TypeRewardAll.EVOLVE_STONE_1 + StoneKind - 1, Stones),
                (TypeRewardAll.TICKET_MINISHIP, Tickets),
            }
                .Where(static part => part.Amount > 0)
                .Select(static part => $"{ItemInfo.Of(part.Id).Name} {Rewards.AmountText(part.Id, part.Amount, "")}")
        );
}

/// <summary>The purpose of a payment, as named in analytics and in the transaction log.</summary>
public sealed record PaymentPurpose(SpendGold Gold, SpendCrystal Crystals, PieceSource Pieces, TransactionSource Source)
{
    public static readonly PaymentPurpose Upgrade = new(
        SpendGold.UpgradeSpaceship,
        SpendCrystal.UpdateSpaceShip,
        PieceSource.UpgradeShip,
        TransactionSource.UpgradeShip
    );
    public static readonly PaymentPurpose Ship = new(
        SpendGold.Ship,
        SpendCrystal.BuyShip,
        PieceSource.UnlockShip10,
        TransactionSource.BuyShip
    );
    public static readonly PaymentPurpose Craft = Ship with { Pieces = PieceSource.MergeShip };
    public static readonly PaymentPurpose NewSkin = new(
        SpendGold.SpaceSkin,
        SpendCrystal.SpaceSkin,
        PieceSource.UnlockShipSkin,
        TransactionSource.SpaceSkin
    );
    public static readonly PaymentPurpose SkinPower = new(
        SpendGold.UpgradeSkin,
        SpendCrystal.UpgradeSkin,
        PieceSource.UpgradeShipSkin,
        TransactionSource.ShipSkin
    );
    public static readonly PaymentPurpose NewDrone = new(
        SpendGold.UpgradeMiniShip,
        SpendCrystal.BuyShip,
        PieceSource.UnlockDrone,
        TransactionSource.Drone
    );
    public static readonly PaymentPurpose Drone = NewDrone with { Pieces = PieceSource.UpgradeDrone };
    public static readonly PaymentPurpose DroneSkin = new(
        SpendGold.UpgradeDroneSkin,
        SpendCrystal.BuyShip,
        PieceSource.UpgradeDrone,
        TransactionSource.DroneSkin
    );
    public static readonly PaymentPurpose Talent = new(
        SpendGold.Talent,
        SpendCrystal.Talent,
        PieceSource.NONE,
        TransactionSource.Talent
    );
    public static readonly PaymentPurpose Fusion = new(
        SpendGold.Fusion,
        SpendCrystal.Talent,
        PieceSource.StoneFusion,
        TransactionSource.Fusion
    );
    public static readonly PaymentPurpose Pilot = new(
        SpendGold.ItemInGame,
        SpendCrystal.Pilot,
        PieceSource.NONE,
        TransactionSource.None
    );
    public static readonly PaymentPurpose Matrix = new(
        SpendGold.ItemInGame,
        SpendCrystal.RunMatrix,
        PieceSource.NONE,
        TransactionSource.Matrix
    );
    public static readonly PaymentPurpose MatrixRun = Matrix with { Crystals = SpendCrystal.RunMatrixMulti };
    public static readonly PaymentPurpose MatrixOffer = Matrix with
    {
        Crystals = SpendCrystal.BuyMatrixEndgame,
        Source = TransactionSource.MatrixEndGame,
    };
    public static readonly PaymentPurpose Challenge = new(
        SpendGold.DailyChallenge,
        SpendCrystal.DailyChallenge,
        PieceSource.NONE,
        TransactionSource.DailyChalenge
    );
    public static readonly PaymentPurpose Revive = new(
        SpendGold.Relife,
        SpendCrystal.Relife,
        PieceSource.NONE,
        TransactionSource.None
    );
    public static readonly PaymentPurpose ShipRank = Upgrade with
    {
        Gold = SpendGold.RankUp,
        Source = TransactionSource.UpShip,
    };
    public static readonly PaymentPurpose Evolve = Upgrade with { Source = TransactionSource.EvolveShip };
    public static readonly PaymentPurpose Card = new(
        SpendGold.Card,
        SpendCrystal.Card,
        PieceSource.NONE,
        TransactionSource.Card
    );
    public static readonly PaymentPurpose Booster = new(
        SpendGold.ItemInGame,
        SpendCrystal.ItemInGame,
        PieceSource.NONE,
        TransactionSource.None
    );
    public static readonly PaymentPurpose Rent = new(
        SpendGold.Ship,
        SpendCrystal.Rent,
        PieceSource.NONE,
        TransactionSource.RentShip
    );
    public static readonly PaymentPurpose LiveOffer = new(
        SpendGold.SpaceSkin,
        SpendCrystal.LiveOps,
        PieceSource.NONE,
        TransactionSource.LiveOps
    );
    public static readonly PaymentPurpose Promotion = Upgrade with { Source = TransactionSource.Promotion };
    public static readonly PaymentPurpose BattlePass = new(
        SpendGold.ItemInGame,
        SpendCrystal.BattlePass,
        PieceSource.BattlePass,
        TransactionSource.BattlePass
    );
    public static readonly PaymentPurpose DroneEvent = new(
        SpendGold.ItemInGame,
        SpendCrystal.MiniEventDrone,
        PieceSource.NONE,
        TransactionSource.MiniEvent
    );
    public static readonly PaymentPurpose BossEvent = new(
        SpendGold.ItemInGame,
        SpendCrystal.MiniEventBoss,
        PieceSource.NONE,
        TransactionSource.MiniEventBoss
    );
    public static readonly PaymentPurpose StoneEvent = DroneEvent with { Crystals = SpendCrystal.MiniEventStone };
    public static readonly PaymentPurpose BossRush = new(
        SpendGold.ItemInGame,
        SpendCrystal.BossRush,
        PieceSource.NONE,
        TransactionSource.BossRush
    );
    public static readonly PaymentPurpose Arena = new(
        SpendGold.ItemInGame,
        SpendCrystal.PvPArena,
        PieceSource.NONE,
        TransactionSource.PvPArena
    );
    public static readonly PaymentPurpose Tournament = new(
        SpendGold.Tournament,
        SpendCrystal.Tournament,
        PieceSource.NONE,
        TransactionSource.Tournament
    );

    public static PaymentPurpose Exchange(TypeExchange kind) =>
        new(
            SpendGold.ItemInGame,
            kind switch
            {
                TypeExchange.GOLD => SpendCrystal.ExchangeGold,
                TypeExchange.ITEM => SpendCrystal.ExchangeItem,
                _ => SpendCrystal.ExchangeMatrix,
            },
            PieceSource.NONE,
            TransactionSource.Exchange
        );
}

/// <summary>
/// Handles every payment in the hangar: either the whole price is taken or nothing. Callers grant the goods in the same
/// call, so that nothing can happen in between.
/// </summary>
public static class Purchase
{
    static int Gold => DecodeData.Get(SaveKeys.GOLD);
    static int Crystals => DecodeData.Get(SaveKeys.CRYSTAl);

    public static bool HasStones(Price price) =>
        price.Stones == 0 || ItemManager.GetEvolveStone(price.StoneKind) >= price.Stones;

    public static bool HasMoney(Price price) =>
        Gold >= price.Gold
        && Crystals >= price.Crystals
        && ItemManager.GetPiece() >= price.Pieces
        && RushState.GetOverloadBall() >= price.Orbs
        && ItemManager.GetTicketMiniship() >= price.Tickets;

    public static bool CanAfford(Price price) => HasStones(price) && HasMoney(price);

    /// <summary>
    /// Takes the price and returns the token that binds all changes of the action together. If something is missing,
    /// tells the player and returns null.
    /// </summary>
    public static string? TryPay(Price price, PaymentPurpose purpose)
    {
        if (!CanAfford(price))
        {
            TellWhatIsMissing(price);
            return null;
        }
        string token = MGUtils.NewId_FromRandomLong();
        if (price.Gold > 0)
            Wallet.UpdateGold(-price.Gold, purpose.Gold, token, purpose.Source);
        if (price.Crystals > 0)
            Wallet.UpdateCrystal(-price.Crystals, purpose.Crystals, "", true, token, purpose.Source);
        if (price.Pieces > 0)
            ItemManager.AddPiece(-price.Pieces, purpose.Pieces, token, purpose.Source);
        if (price.Tickets > 0)
            ItemManager.AddTicketMiniship(-price.Tickets, false, token, purpose.Source);
        if (price.Orbs > 0)
            RushState.AddOverloadBall(-price.Orbs, token, purpose.Source);
        if (price.Stones > 0)
            ItemManager.AddEvolveStone(price.StoneKind, -price.Stones, token, purpose.Source);
        return token;
    }

    /// <summary>Plays the purchase sound, for goods that show neither a reward popup nor an effect.</summary>
    public static void PlaySound() => SoundManager.Instance.PlaySoundUI("purchase", isOneShot: true);

    /// <summary>
    /// Asks the player before paying. If the price is too high, tells what is missing instead. Does not charge for
    /// something that has been bought in the meantime.
    /// </summary>
    public static void ConfirmAndPay(
        Price price,
        PaymentPurpose purpose,
        string question,
        Func<bool> isOwned,
        Action<string> onPaid
    )
    {
        if (!CanAfford(price))
        {
            TellWhatIsMissing(price);
            return;
        }
        DialogConfirm.Instance.Show(
            question,
            () =>
            {
                if (!isOwned() && TryPay(price, purpose) is { } bindingToken)
                    onPaid(bindingToken);
            }
        );
    }

    /// <summary>
    /// Tells the player what is missing. During a battle this is only a toast, because no shop can open there; on the
    /// result screen it can.
    /// </summary>
    public static void TellWhatIsMissing(Price price)
    {
        if (GameManager.hasInstance && !GameManager.HasEnded)
        {
            string message =
                Gold < price.Gold ? "msg_not_enough_gold"
                : Crystals < price.Crystals ? "msg_not_enough_crystal"
                : "txt_not_stone_upgrade";
            ToastManager.instance.Show(Localize(message));
        }
        else if (!HasStones(price))
            StoneGuide.ShowSources(price);
        else if (ItemManager.GetTicketMiniship() < price.Tickets)
            UIDialogBuyItem.ShowEnough(TypeRewardAll.TICKET_MINISHIP, price.Tickets - ItemManager.GetTicketMiniship());
        else if (ItemManager.GetPiece() < price.Pieces)
            UIDialogBuyItem.AskForPieces(price.Pieces - ItemManager.GetPiece());
        else if (Crystals < price.Crystals)
            UIDialogBuyItem.ShowNotEnoughCrystal(price.Crystals);
        else if (Gold < price.Gold)
            UIDialogBuyItem.CallShowGoldEnough(price.Gold);
        else
            UIDialogBuyItem.ShowEnough(TypeRewardAll.OVERLOAD_BALL, price.Orbs - RushState.GetOverloadBall());
    }
}
