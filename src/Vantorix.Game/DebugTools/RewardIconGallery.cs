/*
 * Lays out a fixed grid of 170 reward cards in Start and reuses them for each page. A click raises
 * pageNumber, and ShowPage then fills the cards from the values of RewardType, or clears those
 * past the end. The page number does not wrap, so the cards stay empty after the last page.
 */
namespace Vantorix.Game;

/// <summary>
/// Shows the icons of all rewards at the smallest size at which they must be recognisable. A click shows the next page,
/// until there are no more rewards.
/// </summary>
public sealed class RewardIconGallery : Component
{
    const int Columns = 10;
    const int Rows = 17;
    const int IconSize = 64;
    const float CardSize = 134;
    const int IconSpacing = 70;
    const int ExtraRowSpacing = 4;

    readonly List<RewardCard> cards = [];
    int pageNumber;

    public static void Register() =>
        Scenes.Register(
            nameof(RewardIconGallery),
            static () =>
            {
                GameObject sheet = new(nameof(RewardIconGallery));
                sheet.Add<UIRect>();
                sheet.Add<Canvas>();
                sheet.Add<RewardIconGallery>();
            }
        );

    protected override void Start()
    {
        for (int i = 0; i < Columns * Rows; i++)
        {
            int column = i % Columns;
            int row = i / Columns;
            GameObject card = Templates.Create("UI/RewardCard", parent: Transform);
            // Columns run from -315 to 315 around the centre. Rows begin at 560 and go down in
            // steps of 74.
            card.Get<UIRect>()!.AnchoredPosition = new Vector2(
                (column - (Columns - 1) / 2f) * IconSpacing,
                (Rows - 1) / 2f * IconSpacing - row * (IconSpacing + ExtraRowSpacing)
            );
            card.Transform.LocalScale = new Vector2(IconSize / CardSize);
            cards.Add(card.Get<RewardCard>()!);
        }
        ShowPage();
    }

    protected override void Update()
    {
        if (!Input.WasPointerPressed)
            return;
        pageNumber++;
        ShowPage();
    }

    void ShowPage()
    {
        // The first enum value is left out, so index 0 is the second value.
        RewardType[] rewards = [.. Enum.GetValues<RewardType>().Skip(1)];
        for (int i = 0; i < cards.Count; i++)
        {
            int index = pageNumber * cards.Count + i;
            if (index < rewards.Length)
                cards[i].Show(rewards[index], 1, "");
            else
                cards[i].Clear();
            // This must come after Show, which could set the text again.
            cards[i].AmountText.Value = "";
        }
    }
}
