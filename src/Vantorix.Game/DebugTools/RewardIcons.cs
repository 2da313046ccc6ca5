/*
 * Creates 170 cards once and shows the values of TypeRewardAll on them page by page. Update raises
 * the page on pointer input and calls ShowPage, which fills or clears each card, so nothing from
 * the previous page remains.
 */
namespace Vantorix.Game;

/// <summary>
/// Shows the icons of all rewards at the smallest size at which they must be recognisable. A click shows the next page.
/// </summary>
public sealed class RewardIcons : Component
{
    const int Columns = 10;
    const int Rows = 17;
    const int Size = 64;
    const float CardSize = 134;
    const int Step = 70;

    readonly List<ItemRewardAll> cards = [];
    int page;

    public static void Register() =>
        Scenes.Register(
            nameof(RewardIcons),
            static () =>
            {
                GameObject sheet = new(nameof(RewardIcons));
                sheet.Add<UIRect>();
                sheet.Add<Canvas>();
                sheet.Add<RewardIcons>();
            }
        );

    protected override void Start()
    {
        for (int i = 0; i < Columns * Rows; i++)
        {
            GameObject card = Templates.Create("UI/RewardCard", parent: Transform);
            // Card 23 is in column 3 of row 2: x is (3 - 4.5) * 70 = -105, and y is 560 - 2 * 74 =
            // 412.
            card.Get<UIRect>()!.AnchoredPosition = new Vector2(
                (i % Columns - (Columns - 1) / 2f) * Step,
                (Rows - 1) / 2f * Step - i / Columns * (Step + 4)
            );
            // Scales the card from 134 down to 64, about 0.48.
            card.Transform.LocalScale = new Vector2(Size / CardSize);
            cards.Add(card.Get<ItemRewardAll>()!);
        }
        ShowPage();
    }

    protected override void Update()
    {
        if (!Input.PointerDown)
            return;
        page++;
        ShowPage();
    }

    void ShowPage()
    {
        TypeRewardAll[] rewards = [.. Enum.GetValues<TypeRewardAll>().Skip(1)];
        for (int i = 0; i < cards.Count; i++)
        {
            // On page 1, card 5 shows index 175. Past the end of the array the card is cleared
            // instead.
            int index = page * cards.Count + i;
            if (index < rewards.Length)
                cards[i].Show(rewards[index], 1, "");
            else
                cards[i].Clear();
            cards[i].txtValue.Value = "";
        }
    }
}
