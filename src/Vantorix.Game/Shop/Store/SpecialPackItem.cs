namespace Vantorix.Game;

/// <summary>
/// Goods in packs that are no <see cref="RewardType"/> of their own. In the table of packs, they have a name and a
/// number. "SHIP 4" is ship 4, "POWER_CARD 2" is a talent card of level 2, and "A_PIECES 3" are three pieces of an item
/// that is drawn when they are granted. The functions below receive this number.
/// </summary>
/// <param name="GetDisplayedReward">Returns the reward that represents the goods in a list.</param>
/// <param name="Grant">Grants the goods, and adds to the list what the player got.</param>
/// <param name="IsOwned">
/// Returns whether the player owns the ship or the card already. Null for goods that can be owned several times.
/// </param>
sealed record SpecialPackItem(
    Func<int, RewardType> GetDisplayedReward,
    Action<int, RewardList> Grant,
    Func<int, bool>? IsOwned = null
)
{
    const string SkinPiecesPrefix = "PIECES_OF_";

    /// <summary>Whether the number is an amount, instead of the number of a ship or the level of a card.</summary>
    public bool IsCounted => IsOwned == null;

    /// <summary>
    /// The icon of pieces that are drawn or chosen. Only their rank is known, so the picture of an item cannot be
    /// shown.
    /// </summary>
    public string IconName { get; init; } = "";

    /// <summary>Shows the player what the goods can be. Null for goods that are always the same.</summary>
    public Action? Explain { get; init; }

    /// <summary>Replaces the name and description of the displayed reward.</summary>
    public Func<ItemInfo>? CustomInfo { get; init; }

    /// <summary>Replaces the amount in the pack if it depends on the player's choice.</summary>
    public Func<int>? CustomAmount { get; init; }

    /// <summary>Whether these are pieces of the displayed reward.</summary>
    public bool IsPiece { get; init; }

    /// <summary>Returns whether the player needs none of the pieces, because every item is complete.</summary>
    public Func<bool> AreAllPiecesSpare { get; init; } = static () => false;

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
            Grant: static (ship, rewards) =>
            {
                ProductStore.UnlockShip(ship);
                rewards.AddGranted(NumberedRewards.FindShip(ship), 0);
            },
            IsOwned: Ships.IsOwned
        ),
        ["POWER_CARD"] = CreateTalentCard(SaveKeys.CardPower, RewardType.GoldPowerCard),
        ["DAMAGE_CARD"] = CreateTalentCard(SaveKeys.CardDamage, RewardType.GoldDamageCard),
        ["SUPER_CARD"] = CreateTalentCard(SaveKeys.CardSuperTime, RewardType.GoldSuperTimeCard),
        ["EXPERT_PIECES"] = CreateRandomPieces(
            RewardType.ExpertAmplifier,
            static () => (int)MatrixItemPicker.PickExpertItem(),
            MatrixRank.ExpertItem
        ),
        ["S_PIECES"] = CreateRandomPieces(RewardType.RandomShipSkin, MatrixItemPicker.PickRankSItem, MatrixRank.S),
        ["A_PIECES"] = CreateRandomPieces(RewardType.RandomShipSkin, MatrixItemPicker.PickRankAItem, MatrixRank.A),
        ["B_PIECES"] = CreateRandomPieces(RewardType.RandomShipSkin, MatrixItemPicker.PickRankBItem, MatrixRank.B),
        [PilotChoice.ItemName] = new(static _ => PilotChoice.Reward, static (_, rewards) => PilotChoice.Grant(rewards))
        {
            Explain = static () => ItemInfoPopup.Show(PilotChoice.RewardInfo, Rewards.FindIcon(PilotChoice.Reward)),
            CustomInfo = static () => PilotChoice.RewardInfo,
            CustomAmount = static () => PilotChoice.RewardAmount,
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
            AreAllPiecesSpare = () => MatrixItem.Find(MatrixPieces.GetSkinReward(skin)) is { IsFullyUnlocked: true },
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
            CustomInfo = static () => new(Localize("pack_choice"), "", Localize("choose_matrix_item_title")),
            AreAllPiecesSpare = () =>
                ChooseMatrixItemPopup.GetChoosableItems(rank).All(static item => item.IsFullyUnlocked),
        };

    /// <summary>A talent card of a certain level. A card that is already higher keeps its level.</summary>
    static SpecialPackItem CreateTalentCard(string cardKey, RewardType displayedReward) =>
        new(
            _ => displayedReward,
            Grant: (level, rewards) =>
            {
                ProtectedData.Set(cardKey, Math.Max(level, ProtectedData.Get(cardKey)));
                TalentLevels.ConvertCardsToTalents();
                rewards.AddGranted(displayedReward, 0);
            },
            IsOwned: level => TalentLevels.GetCardLevel(cardKey) >= level
        );

    /// <summary>
    /// Pieces of a random item. An item is drawn again, up to forty times, if the player owns it or the same rewards
    /// contain it already.
    /// </summary>
    /// <param name="pickNumber">Draws an item of the rank, and returns its number.</param>
    static SpecialPackItem CreateRandomPieces(RewardType displayedReward, Func<int> pickNumber, MatrixRank rank) =>
        new(
            _ => displayedReward,
            (amount, rewards) =>
            {
                const int MaxTries = 40;
                MatrixItem item = Pick();
                for (int tries = 0; tries < MaxTries && IsUnwanted(item); tries++)
                    item = Pick();
                MatrixPieces.GrantPieces(item, amount, rewards);

                MatrixItem Pick() => MatrixItem.Find(rank, pickNumber())!.ReplaceOwnedSkin();

                bool IsUnwanted(MatrixItem candidate) =>
                    candidate.IsFullyUnlocked || rewards.Ids.Contains((int)candidate.Reward);
            }
        )
        {
            IconName = GetIconName(rank),
            Explain = () => MatrixItemsPopup.ShowItemsOfRank(rank),
            CustomInfo = static () => ItemInfo.OfPiece(RewardType.RandomShipSkin),
            AreAllPiecesSpare = () => MatrixItemPicker.GetPossibleItems(rank).All(static item => item.IsFullyUnlocked),
        };
}
