using Vantorix.Desktop;

namespace Vantorix.Tests;

public class TooltipTests
{
    [Theory]
    [InlineData(LanguageSetting.English)]
    [InlineData(LanguageSetting.French)]
    [InlineData(LanguageSetting.Indonesian)]
    [InlineData(LanguageSetting.Russian)]
    public void Tooltip_texts_fit_into_their_panel_at_a_readable_size(LanguageSetting language)
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        ITextBackend before = Text.Backend;
        Text.Backend = new Fonts(static _ => default);
        try
        {
            LocalizationManager.Instance.ChangeLanguage(language);
            Tooltip tip = Templates.Create("UI/Tooltip").Get<Tooltip>()!;
            string[] small =
            [
                .. from id in Enum.GetValues<TypeRewardAll>()
                where id != TypeRewardAll.NONE
                from isPiece in new[] { false, true }
                where IsSmall(id, isPiece)
                select $"{id} {(isPiece ? "piece" : "")}",
            ];
            Assert.Empty(small);

            bool IsSmall(TypeRewardAll id, bool isPiece)
            {
                tip.Show(isPiece ? ItemInfo.OfPiece(id) : ItemInfo.Of(id), isPiece);
                return tip.txtAbout.ShownSize < 17;
            }
        }
        finally
        {
            Text.Backend = before;
            LocalizationManager.Instance.ChangeLanguage(LanguageSetting.English);
        }
    }

    [Theory]
    [InlineData(TypeRewardAll.SPIN, 12)]
    [InlineData(TypeRewardAll.NORMAL_CHEST, 12)]
    [InlineData(TypeRewardAll.TICKET_MATRIX, 20)]
    public void Tooltip_names_the_level_that_unlocks_the_place_where_an_item_is_used(TypeRewardAll id, int opens)
    {
        TestProfile.Begin();
        bool SaysSo(int level)
        {
            DecodeData.Set(SaveKeys.LEVEL, level);
            return ItemInfo
                .Of(id)
                .About.EndsWith(Localizer.Localize("msg_require_level", opens), StringComparison.Ordinal);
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
        try
        {
            Image[] pictures = PicturesIn(shown);
            Assert.True(pictures.Length >= 8);
            foreach (Image picture in pictures)
            {
                hand.Move(Middle(picture));
                TestShip.Run(1);
                Assert.True(tip.panel.Active && tip.txtName.Value != "", $"{page}: {picture.Sprite!.Name}");
            }
        }
        finally
        {
            Input.Backend = null;
        }
    }

    /// <summary>As in a list that is still moving after a swipe, or that is scrolled with the mouse wheel.</summary>
    [Fact]
    public void Tooltip_changes_when_another_item_moves_under_the_resting_pointer()
    {
        (Tooltip tip, GameObject shown, ScriptedInput hand) = Begin("calendar");
        try
        {
            Image[] pictures = PicturesIn(shown);
            Image next = pictures.First(picture => picture.Sprite != pictures[0].Sprite);
            hand.Move(Middle(next));
            TestShip.Run(1);
            string expected = tip.txtName.Value;
            hand.Move(Middle(pictures[0]));
            TestShip.Run(1);
            Assert.NotEqual(expected, tip.txtName.Value);
            shown.Transform.Position += pictures[0].Transform.Position - next.Transform.Position;
            TestShip.Run(1);
            Assert.Equal((true, expected), (tip.panel.Active, tip.txtName.Value));
        }
        finally
        {
            Input.Backend = null;
        }
    }

    static (Tooltip Tip, GameObject Shown, ScriptedInput Hand) Begin(string page)
    {
        TestProfile.Begin();
        DecodeData.Set(SaveKeys.LEVEL, 60);
        Tooltip tip = Templates.Create("UI/Tooltip").Get<Tooltip>()!;
        GameObject shown = Open(page);
        ScriptedInput hand = new();
        Input.Backend = hand;
        TestShip.Run(1);
        return (tip, shown, hand);
    }

    static Image[] PicturesIn(GameObject shown) =>
        [
            .. shown
                .GetAllInChildren<Image>()
                .Where(static image =>
                    image.GameObject.Name is "Picture" or "Icon" && image.GameObject.Active && image.Sprite != null
                ),
        ];

    static Vector2 Middle(Image picture)
    {
        Bounds box = picture.Rect.WorldBounds;
        return Canvas.ToView(picture.Transform, (box.Min + box.Max) / 2);
    }

    static GameObject Open(string page)
    {
        if (page == "calendar")
        {
            UIDailyGiftNew.Instance.Show(3);
            return UIDailyGiftNew.Instance.cells[0].Transform.Parent!.GameObject;
        }
        SpinController.Show(page == "chest" ? SpinController.Type.Chest : SpinController.Type.Spin);
        TestShip.Run(0.5f);
        if (page == "chest")
            SpinController.Instance.chests.pages.Show(TypeChest.EpicChest);
        else if (page == "chances")
            SpinController.Instance.odds.Show(WheelTable.Event);
        return page switch
        {
            "chest" => SpinController.Instance.chests.pages.rows[0].Transform.Parent!.GameObject,
            "chances" => SpinController.Instance.odds.rows[0].Transform.Parent!.GameObject,
            _ => SpinController.Instance.wheel.disc.GameObject,
        };
    }
}
