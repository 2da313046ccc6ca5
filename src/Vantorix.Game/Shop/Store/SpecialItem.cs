namespace Vantorix.Game;

/// <summary>
/// Goods without an id of their own: those identified by a number, and pieces of items that are drawn or chosen.
/// </summary>
sealed record SpecialItem(
    Func<int, TypeRewardAll> Picture,
    Action<int, RewardList> Grant,
    Func<int, bool>? IsOwned = null
)
{
    /// <summary>Whether it can be owned only once. The amount is then its number or its level.</summary>
    public bool IsUnlock => IsOwned != null;

    /// <summary>The icon of pieces that are drawn or chosen, which depends on their rank only.</summary>
    public string IconName { get; init; } = "";

    public Action? Explain { get; init; }

    /// <summary>Replaces the name and description of the picture.</summary>
    public Func<ItemInfo>? CustomInfo { get; init; }

    /// <summary>Replaces the amount in the pack if it depends on the player's choice.</summary>
    public Func<int>? Amount { get; init; }

    /// <summary>Whether it is only a part of the item that the picture shows.</summary>
    public bool IsPiece { get; init; }

    /// <summary>Returns whether the player owns everything that such pieces are for.</summary>
    public Func<bool> IsComplete { get; init; } = static () => false;

    static string IconNameOf(MatrixRank rank) =>
        rank switch
        {
            MatrixRank.RANK_S => "icons/piece-s",
            MatrixRank.RANK_A => "icons/piece-a",
            MatrixRank.RANK_B => "icons/piece-b",
            MatrixRank.EXPERT_ITEM => "icons/piece-expert",
            _ => "",
        };

    const string SkinPiecesPrefix = "PIECES_OF_";

    static readonly Dictionary<string, SpecialItem> ByName = new()
    {
        ["SHIP"] = new(
            RewardOfShip,
            static (ship, rewards) =>
            {
                InAppManager.UnlockShip(ship);
                rewards.Show(RewardOfShip(ship), 0);
            },
            Ships.IsOwned
        ),
        ["POWER_CARD"] = Card(SaveKeys.CARD_POWER, TypeRewardAll.CARD_POWER_GOLD),
        ["DAMAGE_CARD"] = Card(SaveKeys.CARD_DAMAGE, TypeRewardAll.CARD_DAMAGE_GOLD),
        ["SUPER_CARD"] = Card(SaveKeys.CARD_SUPER_TIME, TypeRewardAll.CARD_SUPERTIME_GOLD),
        ["EXPERT_PIECES"] = RandomPieces(
            TypeRewardAll.EXPERT_AMPLIFIER,
            static () => (int)ItemManager.GetRandomExpertItemId(),
            MatrixRank.EXPERT_ITEM
        ),
        ["S_PIECES"] = RandomPieces(TypeRewardAll.RANDOM_SKIN_SHIP, ItemManager.GetRandomItemS, MatrixRank.RANK_S),
        ["A_PIECES"] = RandomPieces(TypeRewardAll.RANDOM_SKIN_SHIP, ItemManager.GetRandomItemA, MatrixRank.RANK_A),
        ["B_PIECES"] = RandomPieces(TypeRewardAll.RANDOM_SKIN_SHIP, ItemManager.GetRandomItemB, MatrixRank.RANK_B),
        [UISelectPilotIAP.OwedName] = new(
            static _ => UISelectPilotIAP.DisplayedReward,
            static (_, rewards) => UISelectPilotIAP.GrantPilot(rewards)
        )
        {
            Explain = static () =>
                UIItemInfo.Show(UISelectPilotIAP.Info, Rewards.Icon(UISelectPilotIAP.DisplayedReward)),
            CustomInfo = static () => UISelectPilotIAP.Info,
            Amount = static () => UISelectPilotIAP.Amount,
        },
        ["CHOICE_B"] = ChosenPieces(MatrixRank.RANK_B),
        ["CHOICE_A"] = ChosenPieces(MatrixRank.RANK_A),
        ["CHOICE_S"] = ChosenPieces(MatrixRank.RANK_S),
        ["CHOICE_EXPERT"] = ChosenPieces(MatrixRank.EXPERT_ITEM),
        ["SKIN_PIECES"] = new(
            static _ => MatrixPieces.IdOf(FlashSaleManager.currentSkinFlash),
            static (amount, rewards) => MatrixPieces.Add(FlashSaleManager.currentSkinFlash, amount, rewards)
        )
        {
            IsPiece = true,
        },
    };

    /// <summary>Pieces of an item that the player chooses. They are stored as owed until then.</summary>
    static SpecialItem ChosenPieces(MatrixRank rank) =>
        new(
            _ => rank == MatrixRank.EXPERT_ITEM ? TypeRewardAll.EXPERT_AMPLIFIER : TypeRewardAll.RANDOM_SKIN_SHIP,
            (amount, rewards) => UISelectMatrixPiece.OfferChoice(rank, amount, rewards.BindingToken)
        )
        {
            IconName = IconNameOf(rank),
            Explain = () => UIListMatrix.ShowPossibleItems(UISelectMatrixPiece.ChoiceOf(rank)),
            CustomInfo = static () => new(Localize("pack_choice"), "", Localize("matrix_choose")),
            IsComplete = () => UISelectMatrixPiece.ChoiceOf(rank).All(static item => item.IsOwned),
        };

    public static SpecialItem? Find(string name)
    {
        if (ByName.TryGetValue(name, out SpecialItem? good))
            return good;
        if (!name.StartsWith(SkinPiecesPrefix, StringComparison.Ordinal))
            return null;
        SkinMatrixSale skin = Enum.Parse<SkinMatrixSale>(name[SkinPiecesPrefix.Length..]);
        return ByName[name] = new(
            _ => MatrixPieces.IdOf(skin),
            (amount, rewards) => MatrixPieces.Add(skin, amount, rewards)
        )
        {
            IsPiece = true,
            IsComplete = () => MatrixItem.Find(MatrixPieces.IdOf(skin)) is { IsOwned: true },
        };
    }

    /// <summary>The reward ids of the first twelve ships have another prefix than those of later ones.</summary>
    static TypeRewardAll RewardOfShip(int ship) =>
        Enum.Parse<TypeRewardAll>((ship > 12 ? "SHIP_" : "UNLOCK_SPACE") + ship);

    /// <summary>
    /// A feature card. The amount is its level, which never drops. The talent that has its effect rises with it.
    /// </summary>
    static SpecialItem Card(string key, TypeRewardAll picture) =>
        new(
            _ => picture,
            (level, rewards) =>
            {
                DecodeData.Set(key, Math.Max(level, DecodeData.Get(key)));
                ItemManager.ConvertCardToTalent(true);
                rewards.Show(picture, 0);
            },
            level => ItemManager.LevelOfCard(key) >= level
        );

    /// <summary>
    /// Pieces of a random item. Incomplete items are preferred, and a list contains the same item twice only if there
    /// are too few.
    /// </summary>
    static SpecialItem RandomPieces(TypeRewardAll picture, Func<int> draw, MatrixRank rank) =>
        new(
            _ => picture,
            (amount, rewards) =>
            {
                const int MaxTries = 40;
                MatrixItem item = Draw();
                for (int tries = 0; tries < MaxTries && IsUnwanted(item); tries++)
                    item = Draw();
                MatrixPieces.Add(item, amount, rewards);

                MatrixItem Draw() => MatrixItem.Find(rank, draw())!.NextIfOwned;

                bool IsUnwanted(MatrixItem drawn) => drawn.IsOwned || rewards.Ids.Contains((int)drawn.Reward);
            }
        )
        {
            IconName = IconNameOf(rank),
            Explain = () => UIListMatrix.ShowDrawn(rank),
            CustomInfo = static () => ItemInfo.OfPiece(TypeRewardAll.RANDOM_SKIN_SHIP),
            IsComplete = () => ItemManager.PossibleItems(rank).All(static item => item.IsOwned),
        };
}
