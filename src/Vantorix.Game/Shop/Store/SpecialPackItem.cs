namespace Vantorix.Game;

/// <summary>
/// Goods in packs that are no <see cref="RewardType"/> of their own. "SHIP 4" is ship number 4, "POWER_CARD 2" is a
/// feature card of level 2, and "A_PIECES 3" are three pieces of an item that is drawn when they are granted.
/// </summary>
/// <param name="Picture">Returns the reward that represents the item in a list. It receives the amount.</param>
/// <param name="Grant">Grants the amount and adds to the rewards what the player got.</param>
/// <param name="IsOwned">
/// Returns whether the player owns the item already. Null if it can be owned several times.
/// </param>
sealed record SpecialPackItem(
    Func<int, RewardType> Picture,
    Action<int, RewardList> Grant,
    Func<int, bool>? IsOwned = null
)
{
    const string SkinPiecesPrefix = "PIECES_OF_";

    /// <summary>Whether it can be owned only once. The "amount" is then its number or its level.</summary>
    public bool IsUnlock => IsOwned != null;

    /// <summary>
    /// The icon of pieces that are drawn or chosen. Only their rank is known, so the picture of an item cannot be
    /// shown.
    /// </summary>
    public string IconName { get; init; } = "";

    /// <summary>Shows what the player may get. Null for goods that are always the same.</summary>
    public Action? Explain { get; init; }

    /// <summary>Replaces the name and description of the picture.</summary>
    public Func<ItemInfo>? CustomInfo { get; init; }

    /// <summary>Replaces the amount in the pack if it depends on the player's choice.</summary>
    public Func<int>? CustomAmount { get; init; }

    /// <summary>Whether it is only a part of the item that the picture shows.</summary>
    public bool IsPiece { get; init; }

    /// <summary>Returns whether the player owns everything that such pieces are for.</summary>
    public Func<bool> IsComplete { get; init; } = static () => false;

    static string GetIconName(MatrixRank rank) =>
        rank switch
        {
            MatrixRank.S => "icons/piece-s",
            MatrixRank.A => "icons/piece-a",
            MatrixRank.B => "icons/piece-b",
            MatrixRank.ExpertItem => "icons/piece-expert",
            _ => "",
        };

    static readonly Dictionary<string, SpecialPackItem> ByName = new()
    {
        ["SHIP"] = new(
            NumberedRewards.FindShip,
            static (ship, rewards) =>
            {
                ProductStore.UnlockShip(ship);
                rewards.AddGranted(NumberedRewards.FindShip(ship), 0);
            },
            Ships.IsOwned
        ),
        ["POWER_CARD"] = CreateTalentCard(SaveKeys.CardPower, RewardType.GoldPowerCard),
        ["DAMAGE_CARD"] = CreateTalentCard(SaveKeys.CardDamage, RewardType.GoldDamageCard),
        ["SUPER_CARD"] = CreateTalentCard(SaveKeys.CardSuperTime, RewardType.GoldSuperTimeCard),
        ["EXPERT_PIECES"] = CreateRandomPieces(
            RewardType.ExpertAmplifier,
            static () => (int)ExpertItemPicker.PickExpertItem(),
            MatrixRank.ExpertItem
        ),
        ["S_PIECES"] = CreateRandomPieces(RewardType.RandomShipSkin, ExpertItemPicker.PickRankSItem, MatrixRank.S),
        ["A_PIECES"] = CreateRandomPieces(RewardType.RandomShipSkin, ExpertItemPicker.PickRankAItem, MatrixRank.A),
        ["B_PIECES"] = CreateRandomPieces(RewardType.RandomShipSkin, ExpertItemPicker.PickRankBItem, MatrixRank.B),
        [ChoosePilotPopup.OwedName] = new(
            static _ => ChoosePilotPopup.DisplayedReward,
            static (_, rewards) => ChoosePilotPopup.GrantPilot(rewards)
        )
        {
            Explain = static () =>
                ItemInfoPopup.Show(ChoosePilotPopup.RewardInfo, Rewards.FindIcon(ChoosePilotPopup.DisplayedReward)),
            CustomInfo = static () => ChoosePilotPopup.RewardInfo,
            CustomAmount = static () => ChoosePilotPopup.RewardAmount,
        },
        ["CHOICE_B"] = CreateChosenPieces(MatrixRank.B),
        ["CHOICE_A"] = CreateChosenPieces(MatrixRank.A),
        ["CHOICE_S"] = CreateChosenPieces(MatrixRank.S),
        ["CHOICE_EXPERT"] = CreateChosenPieces(MatrixRank.ExpertItem),
        ["SKIN_PIECES"] = new(
            static _ => MatrixPieces.GetSkinReward(FlashSales.OfferedSkin),
            static (amount, rewards) => MatrixPieces.GrantPieces(FlashSales.OfferedSkin, amount, rewards)
        )
        {
            IsPiece = true,
        },
    };

    public static SpecialPackItem? Find(string name)
    {
        if (ByName.TryGetValue(name, out SpecialPackItem? item))
            return item;
        if (!name.StartsWith(SkinPiecesPrefix, StringComparison.Ordinal))
            return null;
        WeeklySaleSkin skin = StoredNames.Parse<WeeklySaleSkin>(name[SkinPiecesPrefix.Length..]);
        return ByName[name] = new(
            _ => MatrixPieces.GetSkinReward(skin),
            (amount, rewards) => MatrixPieces.GrantPieces(skin, amount, rewards)
        )
        {
            IsPiece = true,
            IsComplete = () => MatrixItem.Find(MatrixPieces.GetSkinReward(skin)) is { IsOwned: true },
        };
    }

    /// <summary>Pieces of an item that the player chooses. They are stored as owed until then.</summary>
    static SpecialPackItem CreateChosenPieces(MatrixRank rank) =>
        new(
            _ => rank == MatrixRank.ExpertItem ? RewardType.ExpertAmplifier : RewardType.RandomShipSkin,
            (amount, rewards) => ChooseMatrixItemPopup.OfferChoice(rank, amount, rewards.BindingToken)
        )
        {
            IconName = GetIconName(rank),
            Explain = () => MatrixItemsPopup.ShowPossibleItems(ChooseMatrixItemPopup.GetChoosableItems(rank)),
            CustomInfo = static () => new(Localize("pack_choice"), "", Localize("matrix_choose")),
            IsComplete = () => ChooseMatrixItemPopup.GetChoosableItems(rank).All(static item => item.IsOwned),
        };

    /// <summary>A feature card. The amount is its level. A card that is already higher keeps its level.</summary>
    static SpecialPackItem CreateTalentCard(string key, RewardType picture) =>
        new(
            _ => picture,
            (level, rewards) =>
            {
                ProtectedData.Set(key, Math.Max(level, ProtectedData.Get(key)));
                TalentLevels.ConvertCardsToTalents(convertNow: true);
                rewards.AddGranted(picture, 0);
            },
            level => TalentLevels.GetCardLevel(key) >= level
        );

    /// <summary>
    /// Pieces of a random item. If the player owns it, or the same rewards contain it already, another item is drawn.
    /// This is repeated a limited number of times.
    /// </summary>
    static SpecialPackItem CreateRandomPieces(RewardType picture, Func<int> pickNumber, MatrixRank rank) =>
        new(
            _ => picture,
            (amount, rewards) =>
            {
                const int MaxTries = 40;
                MatrixItem item = Pick();
                for (int tries = 0; tries < MaxTries && IsUnwanted(item); tries++)
                    item = Pick();
                MatrixPieces.GrantPieces(item, amount, rewards);

                MatrixItem Pick() => MatrixItem.Find(rank, pickNumber())!.ThisOrNextSkin;

                bool IsUnwanted(MatrixItem candidate) =>
                    candidate.IsOwned || rewards.Ids.Contains((int)candidate.Reward);
            }
        )
        {
            IconName = GetIconName(rank),
            Explain = () => MatrixItemsPopup.ShowItemsOfRank(rank),
            CustomInfo = static () => ItemInfo.OfPiece(RewardType.RandomShipSkin),
            IsComplete = () => ExpertItemPicker.GetPossibleItems(rank).All(static item => item.IsOwned),
        };
}
