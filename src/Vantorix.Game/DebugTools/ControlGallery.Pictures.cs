namespace Vantorix.Game;

// The page with all ways to draw an image, and with objects of the world among controls.
public static partial class ControlGallery
{
    static void BuildPictures(Transform page)
    {
        AddLabel("Nine-slice at three sizes, tiled, in its own proportions", 520);
        page.AddImage("ui/panel-card", new Vector2(-270, 420), new Vector2(120, 120));
        page.AddImage("ui/panel-card", new Vector2(-90, 420), new Vector2(200, 120));
        page.AddImage("ui/panel-card-selected", new Vector2(80, 420), new Vector2(100, 160));
        page.AddImage("ui/star-on", new Vector2(190, 420), new Vector2(96, 144), ImageDrawMode.Tiled);
        page.AddImage("ui/star-on", new Vector2(300, 420), new Vector2(80, 160), ImageDrawMode.Simple).KeepAspect =
            true;

        AddLabel("Filled: from each side, and round both ways", 290);
        FillMethod[] methods = Enum.GetValues<FillMethod>();
        for (int i = 0; i < methods.Length; i++)
        {
            Image image = page.AddImage(
                "ui/button-round-blue",
                new Vector2(-275 + i * 110, 210),
                new Vector2(96, 96),
                ImageDrawMode.Filled
            );
            image.FillMethod = methods[i];
            image.Fill = 0;
            image.TweenFill(1, 3).Ease(Ease.Linear).Loops(-1, pingPong: true);
        }

        AddLabel("Things of the world among the controls, cut by a round mask", 110);
        for (int i = 0; i < 3; i++)
        {
            Image card = page.AddImage("ui/panel-card", new Vector2(-220 + i * 220, -40), new Vector2(200, 240));
            if (i == 2)
                card.GameObject.Add<Mask>().Roundness = 1;
            WorldObjectSlot slot = card.Transform.AddPart<WorldObjectSlot>("Slot", Vector2.Zero, new Vector2(180, 220));
            slot.Content = CreateShip(i);
            slot.Zoom = 0.8f + i * 0.4f;
        }

        AddLabel("A group fades and locks everything in it", -220);
        ControlGroup group = page.AddPart<ControlGroup>("Group", new Vector2(0, -320), new Vector2(640, 120));
        group.Alpha = 0.5f;
        group.Interactable = false;
        group.Transform.AddButton(
            "Locked",
            new Vector2(-160, 0),
            new Vector2(260, 84),
            () => Log.Error("A locked button was pressed")
        );
        group.Transform.AddImage("ui/badge", new Vector2(60, 0), new Vector2(48, 48), ImageDrawMode.Simple);

        void AddLabel(string text, float y) =>
            page.AddText(text, new Vector2(0, y), new Vector2(680, 36), 22).Color = UIBuilder.DimColor;
    }

    static Transform CreateShip(int number)
    {
        GameObject ship = new("Ship");
        SpriteRenderer flame = new GameObject("Flame", parent: ship.Transform).Add<SpriteRenderer>();
        flame.Sprite = Sprite.Load("ships/flame");
        flame.Order = -1;
        flame.Additive = true;
        flame.Transform.LocalPosition = new Vector2(0, -0.5f);
        SpriteRenderer hull = new GameObject("Hull", parent: ship.Transform).Add<SpriteRenderer>();
        hull.Sprite = Sprite.Load($"ships/ship-0{number % 2 + 1}");
        ship.Transform.TweenLocalRotation(12, 1.5f).From(-12).Ease(Ease.InOutSine).Loops(-1, pingPong: true);
        return ship.Transform;
    }
}
