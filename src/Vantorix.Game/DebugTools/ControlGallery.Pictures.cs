/*
 * Fills the Pictures page of the gallery. BuildPictures runs four independent sections, each of
 * which puts a label on the page and places its samples beneath it with fixed coordinates, x from
 * the middle and y growing upwards. A section that gets taller therefore runs into the next one
 * unless the numbers below it move too. CreateShip builds the small animated objects that
 * AddWorldObjects hands to its slots.
 */
namespace Vantorix.Game;

// The page with all ways to draw an image, and with objects of the world among controls.
public static partial class ControlGallery
{
    static void BuildPictures(Transform page)
    {
        AddDrawModes(page);
        AddFillMethods(page);
        AddWorldObjects(page);
        AddLockedGroup(page);
    }

    static void AddLabel(Transform page, string text, float y) =>
        page.AddText(text, position: new Vector2(0, y), size: new Vector2(680, 36), 22).Color = UIBuilder.DimColor;

    static void AddDrawModes(Transform page)
    {
        AddLabel(page, "Nine-slice at three sizes, tiled, in its own proportions", 520);
        // No mode is passed here, so the default one draws these three. Their boxes differ in
        // proportion (120 by 120, 200 by 120, 100 by 160), which would make stretched corners easy
        // to notice.
        page.AddImage("ui/panel-card", position: new Vector2(-270, 420), size: new Vector2(120, 120));
        page.AddImage("ui/panel-card", position: new Vector2(-90, 420), size: new Vector2(200, 120));
        page.AddImage("ui/panel-card-selected", position: new Vector2(80, 420), size: new Vector2(100, 160));
        page.AddImage("ui/star-on", position: new Vector2(190, 420), size: new Vector2(96, 144), ImageDrawMode.Tiled);
        page.AddImage(
            "ui/star-on",
            position: new Vector2(300, 420),
            size: new Vector2(80, 160),
            ImageDrawMode.Simple
        ).KeepAspect = true;
    }

    static void AddFillMethods(Transform page)
    {
        AddLabel(page, "Filled: from each side, and round both ways", 290);
        FillMethod[] methods = Enum.GetValues<FillMethod>();
        // Takes the methods from the enum, so a new value shows up without a change here. The
        // centres run from -275 in steps of 110: the sixth is at 275, and a seventh at 385 would
        // leave the 680 wide area of the label.
        for (int i = 0; i < methods.Length; i++)
        {
            Image image = page.AddImage(
                "ui/button-round-blue",
                position: new Vector2(-275 + i * 110, 210),
                size: new Vector2(96, 96),
                ImageDrawMode.Filled
            );
            image.FillMethod = methods[i];
            // The tween starts from this value, goes to 1 in 3 seconds and then back, without end.
            image.Fill = 0;
            image.TweenFill(1, 3).Ease(Ease.Linear).Loops(-1, pingPong: true);
        }
    }

    static void AddWorldObjects(Transform page)
    {
        AddLabel(page, "Things of the world among the controls, cut by a round mask", 110);
        for (int i = 0; i < 3; i++)
        {
            Image card = page.AddImage(
                "ui/panel-card",
                position: new Vector2(-220 + i * 220, -40),
                size: new Vector2(200, 240)
            );
            // Only the third card is masked. The mask sits on the card, so it applies to the slot,
            // which is a child of it.
            if (i == 2)
                card.GameObject.Add<Mask>().Roundness = 1;
            WorldObjectSlot slot = card.Transform.AddPart<WorldObjectSlot>(
                "Slot",
                position: Vector2.Zero,
                size: new Vector2(180, 220)
            );
            // Gives ships 1, 2 and 1 at zooms of 0.8, 1.2 and 1.6, so the largest ship is the one
            // under the mask.
            slot.Content = CreateShip(1 + i % 2);
            slot.Zoom = 0.8f + i * 0.4f;
        }
    }

    static void AddLockedGroup(Transform page)
    {
        AddLabel(page, "A group fades and locks everything in it", -220);
        ControlGroup group = page.AddPart<ControlGroup>(
            "Group",
            position: new Vector2(0, -320),
            size: new Vector2(640, 120)
        );
        // Both values are set on the group alone; the button and the badge get them by being its
        // children.
        group.Alpha = 0.5f;
        group.Interactable = false;
        // Positions are relative to the group. The handler logs an error because it must not run
        // while the group is locked.
        group.Transform.AddButton(
            "Locked",
            position: new Vector2(-160, 0),
            size: new Vector2(260, 84),
            () => Log.Error("A locked button was pressed")
        );
        group.Transform.AddImage(
            "ui/badge",
            position: new Vector2(60, 0),
            size: new Vector2(48, 48),
            ImageDrawMode.Simple
        );
    }

    static Transform CreateShip(int number)
    {
        GameObject ship = new("Ship");
        SpriteRenderer flame = new GameObject("Flame", parent: ship.Transform).Add<SpriteRenderer>();
        flame.Sprite = Sprite.Load("ships/flame");
        // Puts the flame behind the hull, whose order stays at its default.
        flame.Order = -1;
        flame.Additive = true;
        flame.Transform.LocalPosition = new Vector2(0, -0.5f);
        SpriteRenderer hull = new GameObject("Hull", parent: ship.Transform).Add<SpriteRenderer>();
        // The zero is part of the text, so only numbers of one digit fit: 2 gives "ships/ship-02".
        hull.Sprite = Sprite.Load($"ships/ship-0{number}");
        // Swings the parent rather than the hull, so that the flame turns with it.
        ship.Transform.TweenLocalRotation(12, 1.5f).From(-12).Ease(Ease.InOutSine).Loops(-1, pingPong: true);
        return ship.Transform;
    }
}
