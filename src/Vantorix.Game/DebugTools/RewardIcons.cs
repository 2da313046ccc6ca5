namespace Vantorix.Game;

/// <summary>
/// Shows the icons of all rewards at the smallest size at which they must be recognisable. A click shows the next page.
/// </summary>
public sealed class RewardIcons : Component
{
    const int Columns = 10;
    const int Rows = 17;
    const int Size = 64;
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
            card.Get<UIRect>()!.AnchoredPosition = new Vector2(
                (i % Columns - (Columns - 1) / 2f) * Step,
                (Rows - 1) / 2f * Step - i / Columns * (Step + 4)
            );
            card.Transform.LocalScale = new Vector2(Size / 134f);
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
        TypeRewardAll[] all = [.. Enum.GetValues<TypeRewardAll>().Skip(1)];
        for (int i = 0; i < cards.Count; i++)
        {
            int at = page * cards.Count + i;
            if (at < all.Length)
                cards[i].Show(all[at], 1, "");
            else
                cards[i].Clear();
            cards[i].txtValue.Value = "";
        }
    }
}
