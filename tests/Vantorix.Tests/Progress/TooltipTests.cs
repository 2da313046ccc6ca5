using Vantorix.Desktop;

namespace Vantorix.Tests;

public class TooltipTests
{
    [Theory]
    [InlineData(LanguageSetting.English)]
    [InlineData(LanguageSetting.French)]
    [InlineData(LanguageSetting.Indonesian)]
    [InlineData(LanguageSetting.Russian)]
    public void What_the_resting_mouse_reads_has_room_in_its_panel(LanguageSetting language)
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        ITextBackend before = Text.Backend;
        Text.Backend = new Fonts(static _ => default);
        try
        {
            LocalizationManager.Instance.ChangeLaguage(language);
            Tooltip tip = Templates.Create("UI/Tooltip").Get<Tooltip>()!;
            string[] small = [.. from id in Enum.GetValues<TypeRewardAll>()
                                 where id != TypeRewardAll.NONE
                                 from isPiece in new[] { false, true }
                                 where IsSmall(id, isPiece)
                                 select $"{id} {(isPiece ? "piece" : "")}"];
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
            LocalizationManager.Instance.ChangeLaguage(LanguageSetting.English);
        }
    }

    /// <summary>A picture alone does not tell a stone from a piece, nor what is drawn from what is sure.</summary>
    [Theory]
    [InlineData("wheel")]
    [InlineData("chances")]
    [InlineData("chest")]
    [InlineData("calendar")]
    public void Whoever_rests_on_what_can_be_won_reads_what_it_is(string page)
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        ItemManager.InitInstance();
        ItemManager.BeginRun();
        DecodeData.Set(GAMESTATE.LEVEL, 60);
        Tooltip tip = Templates.Create("UI/Tooltip").Get<Tooltip>()!;
        GameObject shown = Open(page);
        ScriptedInput hand = new();
        Input.Backend = hand;
        try
        {
            TestShip.Run(1);
            Image[] pictures = [.. shown.GetAllInChildren<Image>().Where(static image => image.GameObject.Name is "Picture" or "Icon" && image.GameObject.Active && image.Sprite != null)];
            Assert.True(pictures.Length >= 8);
            foreach (Image picture in pictures)
            {
                Bounds box = picture.Rect.WorldBounds;
                hand.Move(Canvas.ToView(picture.Transform, (box.Min + box.Max) / 2));
                TestShip.Run(1);
                Assert.True(tip.panel.Active && tip.txtName.Value != "", $"{page}: {picture.Sprite!.Name}");
            }
        }
        finally
        {
            Input.Backend = null;
        }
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
