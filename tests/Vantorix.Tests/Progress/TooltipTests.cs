/*
 * Checks the texts of item tooltips and when they appear under the pointer. The text tests fill a
 * tooltip or read a description directly. The pointer tests use Begin to open a page and replace
 * the input with a scripted pointer, find the icons with PicturesIn and aim at them with Middle.
 * The tooltip reacts over time, so Run must follow each move before it is read.
 */
using Vantorix.Desktop;

namespace Vantorix.Tests;

public class TooltipTests : GameTest
{
    public static TheoryData<LanguageSetting> Languages => [.. Enum.GetValues<LanguageSetting>()];

    [Theory, MemberData(nameof(Languages))]
    public void Tooltip_texts_fit_into_their_panel_at_a_readable_size(LanguageSetting language)
    {
        // Fonts and language are set before the tooltip is created, as both determine how much
        // room a text takes.
        Text.Fonts = new SystemFonts(static _ => default);
        LocalizationManager.Instance.ChangeLanguage(language);
        Tooltip tip = Templates.Create("UI/Tooltip").Get<Tooltip>()!;
        // Gathers the failing items, each as a whole and as a piece, so that one run names them
        // all.
        string[] small =
        [
            .. from id in Enum.GetValues<RewardType>()
            where id != RewardType.None
            from isPiece in new[] { false, true }
            where IsSmall(id, isPiece)
            select $"{id} {(isPiece ? "piece" : "")}",
        ];
        Assert.Empty(small);

        // Fills the same tooltip again for each item. A text whose shown size falls below 17
        // counts as unreadable.
        bool IsSmall(RewardType id, bool isPiece)
        {
            tip.Show(isPiece ? ItemInfo.OfPiece(id) : ItemInfo.Of(id), isPiece);
            return tip.DescriptionText.ShownSize < 17;
        }
    }

    [Theory]
    [InlineData(RewardType.FreeSpin, 12)]
    [InlineData(RewardType.NormalChest, 12)]
    [InlineData(RewardType.MatrixTicket, 20)]
    public void Tooltip_names_the_level_that_unlocks_the_place_where_an_item_is_used(RewardType id, int opens)
    {
        TestProfile.Begin();
        // Looks only at the end of the description. For an item that opens at level 12, the note
        // must be there at level 11 and gone at 12.
        bool SaysSo(int level)
        {
            ProtectedData.Set(SaveKeys.CampaignLevel, level);
            return ItemInfo
                .Of(id)
                .Description.EndsWith(Localizer.Localize("msg_require_level", opens), StringComparison.Ordinal);
        }
        Assert.Equal((true, false), (SaysSo(opens - 1), SaysSo(opens)));
    }

    /// <summary>
    /// An icon alone does not tell a stone from a ship piece, nor a random reward from a certain one.
    /// </summary>
    [Theory]
    [InlineData("wheel")]
    [InlineData("chances")]
    [InlineData("chest")]
    [InlineData("calendar")]
    public void Pointer_resting_on_a_possible_prize_shows_its_tooltip(string page)
    {
        (Tooltip tip, GameObject shown, ScriptedInput hand) = Begin(page);
        Image[] pictures = PicturesIn(shown);
        // Guards against a page on which no icons are found, where the loop would pass without
        // checking anything.
        Assert.True(pictures.Length >= 8);
        foreach (Image picture in pictures)
        {
            hand.Move(Middle(picture));
            Run(1);
            Assert.True(tip.Panel.IsActive && tip.NameText.Value != "", $"{page}: {picture.Sprite!.Name}");
        }
    }

    /// <summary>As in a list that is still moving after a swipe, or that is scrolled with the mouse wheel.</summary>
    [Fact]
    public void Tooltip_changes_when_another_item_moves_under_the_resting_pointer()
    {
        (Tooltip tip, GameObject shown, ScriptedInput hand) = Begin("calendar");
        Image[] pictures = PicturesIn(shown);
        // Needs another sprite, because two days with the same prize would give the same name and
        // hide a missing change.
        Image next = pictures.First(picture => picture.Sprite != pictures[0].Sprite);
        hand.Move(Middle(next));
        Run(1);
        // Learns the right name by pointing at the item once, before the pointer goes to the first
        // picture.
        string expected = tip.NameText.Value;
        hand.Move(Middle(pictures[0]));
        Run(1);
        Assert.NotEqual(expected, tip.NameText.Value);
        // Moves the page and not the pointer. If the first picture is at x = 100 and the other at
        // 300, the page shifts by -200, which brings the other one under the pointer.
        shown.Transform.Position += pictures[0].Transform.Position - next.Transform.Position;
        Run(1);
        Assert.Equal((true, expected), (tip.Panel.IsActive, tip.NameText.Value));
    }

    /// <summary>
    /// The profile comes first, then a level high enough to use the pages. The returned object
    /// holds the icons, and the returned pointer is already the active input.
    /// </summary>
    static (Tooltip Tip, GameObject Shown, ScriptedInput Hand) Begin(string page)
    {
        TestProfile.Begin();
        ProtectedData.Set(SaveKeys.CampaignLevel, 60);
        Tooltip tip = Templates.Create("UI/Tooltip").Get<Tooltip>()!;
        GameObject shown = Open(page);
        ScriptedInput hand = new();
        Input.Source = hand;
        Run(1);
        return (tip, shown, hand);
    }

    /// <summary>
    /// Selects prize icons by object name and leaves out backgrounds, inactive objects and images
    /// without a sprite.
    /// </summary>
    static Image[] PicturesIn(GameObject shown) =>
        [
            .. shown
                .GetAllInChildren<Image>()
                .Where(static image =>
                    image.GameObject.Name is "Picture" or "Icon" && image.GameObject.IsActive && image.Sprite != null
                ),
        ];

    /// <summary>
    /// Converts the centre from world to view coordinates, which the pointer uses.
    /// </summary>
    static Vector2 Middle(Image picture)
    {
        Bounds box = picture.Rect.WorldBounds;
        return Canvas.ToView(picture.Transform, (box.Min + box.Max) / 2);
    }

    /// <summary>
    /// Opens the page and returns the object around its prizes, found as the parent of the first
    /// cell or row. The chances belong to the wheel page, so both names open that page first.
    /// </summary>
    static GameObject Open(string page)
    {
        if (page == "calendar")
        {
            DailyGiftPopup.Instance.Show(3);
            return DailyGiftPopup.Instance.DayCells[0].Transform.Parent!.GameObject;
        }
        GachaPopup.Show(page == "chest" ? GachaPopup.Page.Chest : GachaPopup.Page.Wheel);
        Run(0.5f);
        if (page == "chest")
            GachaPopup.Instance.ChestPage.OddsView.Show(ChestType.EpicChest);
        else if (page == "chances")
            GachaPopup.Instance.Odds.Show(WheelTable.Event);
        return page switch
        {
            "chest" => GachaPopup.Instance.ChestPage.OddsView.Cells[0].Transform.Parent!.GameObject,
            "chances" => GachaPopup.Instance.Odds.Rows[0].Transform.Parent!.GameObject,
            _ => GachaPopup.Instance.Wheel.Disc.GameObject,
        };
    }
}
