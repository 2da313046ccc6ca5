namespace Vantorix.Game;

// Fills the list: its cards, the header above them, and the notes below.
public partial class RewardPopup
{
    public GameObject Header = null!;
    public GameObject NewModePanel = null!;
    public GameObject EventText = null!;
    public GameObject SkinsSection = null!;
    public GameObject AchievementNotice = null!;
    public Text HeaderTitleText = null!;
    public Text HeaderLineText = null!;
    public Text NewModeTitleText = null!;
    public Text NewModeNameText = null!;
    public Text NoteText = null!;
    public Text SkinDamageText = null!;
    public Image SecondSkinImage = null!;
    public Image ThirdSkinImage = null!;

    /// <summary>Rewards that did not fit into the list. They are shown after the claim.</summary>
    RewardList? remainingRewards;

    static bool HasOnlyQuestPoints(RewardList rewards) =>
        rewards.Entries.All(static entry => entry.Id is RewardType.DailyQuestPoint or RewardType.WeeklyQuestPoint);

    /// <summary>Shows two lines above the cards.</summary>
    public void SetHeader(string title, string line)
    {
        Header.SetActive(true);
        HeaderTitleText.Value = title;
        HeaderLineText.Value = line;
    }

    /// <summary>Fills as many cards as there are, and keeps the other rewards for another list.</summary>
    void FillCards(RewardList rewards)
    {
        int count = Math.Min(rewards.Entries.Count, ListCards.Count);
        remainingRewards = count < rewards.Entries.Count ? rewards.SkipFirst(count) : null;
        for (int i = 0; i < count; i++)
        {
            RewardEntry entry = rewards.Entries[i];
            FillCard(i, entry, Localize("reward_unlocked"));
            ListCards[i].PieceMark?.SetActive(entry.IsPiece);
            ListCards[i].BonusMark?.SetActive(entry.IsGift);
            if (entry.ReplacedItem != RewardType.None)
                ListCards[i].ShowReplacedItem(entry.ReplacedItem);
        }
    }

    /// <param name="unlockedText">The text for an amount of 0.</param>
    void FillCard(int index, RewardEntry entry, string unlockedText)
    {
        FillRevealSlot(index, entry.Id);
        ListCards[index].Show(entry.Id, entry.Amount, unlockedText);
        ListCards[index].ShowOwnedPartCount();
    }

    /// <summary>Explains crystals that replace an item, and what a piece is good for.</summary>
    void ShowNotes(RewardList rewards)
    {
        if (rewards.Entries.Take(shownCount).Any(static entry => entry.ReplacedItem != RewardType.None))
            ShowNote(Localize("reward_crystals_instead"));
        // With pieces of several items, it would be unclear which one the text refers to.
        if (rewards.Entries.Count(static entry => entry.IsPiece) != 1)
            return;
        if (rewards.MissingPieces > 0)
            ShowNote(Localize("reward_missing_pieces", rewards.MissingPieces));
        if (rewards.Entries.Take(shownCount).FirstOrDefault(static entry => entry.IsPiece) is { } pieces)
            ShowStrengthenedSkins(pieces);
    }

    void ShowNote(string line)
    {
        NoteText.GameObject.SetActive(true);
        NoteText.Value = line;
    }

    /// <summary>
    /// Shows the two skins whose pieces strengthen their ship, and the damage bonus of the new pieces.
    /// </summary>
    void ShowStrengthenedSkins(RewardEntry pieces)
    {
        if (MatrixItem.Find(pieces.Id) is not { } item)
            return;
        float percent = Inventory.GetNextPieceDamagePercent(item);
        if (percent <= 0)
            return;
        SkinsSection.SetActive(true);
        SecondSkinImage.Sprite = Rewards.FindIcon(NumberedRewards.FindShipSkin(item.SkinShip, 2));
        ThirdSkinImage.Sprite = Rewards.FindIcon(NumberedRewards.FindShipSkin(item.SkinShip, 3));
        SkinDamageText.GameObject.SetActive(true);
        SkinDamageText.Value = Localize("reward_damage_bonus", FormatNumber(percent * pieces.Amount, "0.#"));
    }

    /// <summary>Hides all cards, and everything above and below them.</summary>
    void ClearContent()
    {
        shownCount = 0;
        foreach (Image slot in RevealImages)
            slot.GameObject.SetActive(false);
        foreach (RewardCard card in ListCards)
            card.Clear();
        foreach (
            GameObject part in new[]
            {
                Header,
                NewModePanel,
                NoteText.GameObject,
                SkinDamageText.GameObject,
                SkinsSection,
            }
        )
            part.SetActive(false);
    }

    /// <summary>Adds the name of the mode that the player has just unlocked, if there is one.</summary>
    void AnnounceNewMode()
    {
        if (SessionNotices.ModeToAnnounce == "")
            return;
        NewModePanel.SetActive(true);
        NewModeTitleText.Value = Localize("reward_mode_unlocked");
        NewModeNameText.Value = SessionNotices.ModeToAnnounce;
        SessionNotices.ModeToAnnounce = "";
    }
}
