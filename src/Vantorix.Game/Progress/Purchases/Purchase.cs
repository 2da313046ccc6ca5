namespace Vantorix.Game;

/// <summary>A price in one or more currencies, all paid at once.</summary>
/// <param name="StoneKind">The kind of the evolve stones, from 1. It matters only if there are any.</param>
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
            new (RewardType Id, int Amount)[]
            {
                (RewardType.Gold, Gold),
                (RewardType.Crystal, Crystals),
                (RewardType.ShipPiece, Pieces),
                (RewardType.OverloadOrb, Orbs),
                (StoneStock.GetReward(StoneKind), Stones),
                (RewardType.DroneTicket, Tickets),
            }
                .Where(static part => part.Amount > 0)
                .Select(static part => $"{ItemInfo.Of(part.Id).Name} {Rewards.FormatAmount(part.Id, part.Amount, "")}")
        );
}

/// <summary>
/// What the player pays for. The statistics name it differently for gold, crystals and pieces, and the transaction log
/// has yet another name. This record holds these names together.
/// </summary>
public sealed record PaymentPurpose(GoldUse Gold, CrystalUse Crystals, PieceSource Pieces, TransactionSource Source)
{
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
    public static readonly PaymentPurpose DroneUpgrade = NewDrone with { Pieces = PieceSource.UpgradeDrone };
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
    public static readonly PaymentPurpose Fusion = new(
        GoldUse.Fusion,
        CrystalUse.Talent,
        PieceSource.StoneFusion,
        TransactionSource.Fusion
    );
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
    public static readonly PaymentPurpose ExpertRank = ShipUpgrade with
    {
        Gold = GoldUse.RankUp,
        Source = TransactionSource.UpShip,
    };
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

/// <summary>
/// Takes payments: either the whole price or nothing. Callers grant the goods directly after the payment, so that
/// nothing can happen in between.
/// </summary>
public static class Purchase
{
    static int OwnedGold => ProtectedData.Get(SaveKeys.Gold);
    static int OwnedCrystals => ProtectedData.Get(SaveKeys.Crystals);

    public static bool HasStones(Price price) =>
        price.Stones == 0 || StoneStock.GetCount(price.StoneKind) >= price.Stones;

    public static bool HasAllButStones(Price price) =>
        OwnedGold >= price.Gold
        && OwnedCrystals >= price.Crystals
        && ItemStock.GetShipPieces() >= price.Pieces
        && BossRushState.GetOrbs() >= price.Orbs
        && ItemStock.GetDroneTickets() >= price.Tickets;

    public static bool CanAfford(Price price) => HasStones(price) && HasAllButStones(price);

    /// <summary>
    /// Takes the price and returns the token that binds all changes of the action together. If something is missing,
    /// tells the player and returns null.
    /// </summary>
    public static string? TryPay(Price price, PaymentPurpose purpose)
    {
        if (!CanAfford(price))
        {
            ShowMissingResources(price);
            return null;
        }
        string token = BindingTokens.Create();
        if (price.Gold > 0)
            Wallet.AddOrSpendGold(-price.Gold, purpose.Gold, token, purpose.Source);
        if (price.Crystals > 0)
            Wallet.AddOrSpendCrystals(-price.Crystals, purpose.Crystals, token, purpose.Source);
        if (price.Pieces > 0)
            ItemStock.AddOrSpendShipPieces(-price.Pieces, purpose.Pieces, token, purpose.Source);
        if (price.Tickets > 0)
            ItemStock.AddDroneTickets(-price.Tickets, isCampaign: false, token, purpose.Source);
        if (price.Orbs > 0)
            BossRushState.AddOrbs(-price.Orbs, token, purpose.Source);
        if (price.Stones > 0)
            StoneStock.Add(price.StoneKind, -price.Stones, token, purpose.Source);
        return token;
    }

    /// <summary>Plays the purchase sound, for goods that show neither a reward popup nor an effect.</summary>
    public static void PlaySound() => SoundManager.Instance.PlayInterfaceSound("purchase", isOneShot: true);

    /// <summary>
    /// Asks the player before paying. If the price is too high, tells what is missing instead.
    /// </summary>
    /// <param name="isOwned">
    /// Asked again after the player's answer, so that nobody pays for something that was bought in the meantime.
    /// </param>
    /// <param name="onPaid">Grants the goods. Receives the token of the payment.</param>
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
            ShowMissingResources(price);
            return;
        }
        ConfirmPopup.Instance.Show(
            question,
            () =>
            {
                if (!isOwned() && TryPay(price, purpose) is { } bindingToken)
                    onPaid(bindingToken);
            }
        );
    }

    /// <summary>
    /// Tells the player what is missing, and offers it for sale. No shop can open during a battle, so there it is only
    /// a toast.
    /// </summary>
    public static void ShowMissingResources(Price price)
    {
        if (BattleManager.HasInstance && !BattleManager.HasEnded)
        {
            string message =
                OwnedGold < price.Gold ? "msg_not_enough_gold"
                : OwnedCrystals < price.Crystals ? "msg_not_enough_crystal"
                : "txt_not_stone_upgrade";
            ToastManager.Instance.Show(Localize(message));
        }
        else if (!HasStones(price))
            StoneGuide.ShowSources(price);
        else if (ItemStock.GetDroneTickets() < price.Tickets)
            PurchasePopup.OfferMissingResource(RewardType.DroneTicket, price.Tickets - ItemStock.GetDroneTickets());
        else if (ItemStock.GetShipPieces() < price.Pieces)
            PurchasePopup.OfferMissingPieces(price.Pieces - ItemStock.GetShipPieces());
        else if (OwnedCrystals < price.Crystals)
            PurchasePopup.OfferMissingCrystals(price.Crystals);
        else if (OwnedGold < price.Gold)
            PurchasePopup.OfferMissingGold(price.Gold);
        else
            PurchasePopup.OfferMissingResource(RewardType.OverloadOrb, price.Orbs - BossRushState.GetOrbs());
    }
}
