/*
 * Fills a page with sample controls to be tried by hand. BuildControls creates the report text
 * first and passes it to the other methods, whose event handlers capture it and write to it; they
 * share no other state here. Positions are fixed numbers that run down the page, so a group that
 * grows can run into the next one. The last button opens a dialog that requests game speed 0 until
 * it is closed.
 */
namespace Vantorix.Game;

// The page with buttons, switches, fields and a dialog. A line at the top reports what was used.
public static partial class ControlGallery
{
    static void BuildControls(Transform page)
    {
        Text reportText = page.AddText("Touch anything", position: new Vector2(0, 520), size: new Vector2(660, 40));
        reportText.Color = UIBuilder.DimColor;
        AddButtons(page, reportText);
        AddToggles(page, reportText);
        AddSlider(page, reportText);
        AddInputFields(page, reportText);
        AddDropdown(page, reportText);
        page.AddButton(
            "Open a dialog",
            position: new Vector2(0, -260),
            size: new Vector2(320, 90),
            () => BuildDialog(page, reportText),
            "ui/button-special"
        );
    }

    /// <summary>
    /// Each style name is also the button's label and the end of its sprite path, so a new entry
    /// needs a matching ui/button- sprite.
    /// </summary>
    static void AddButtons(Transform page, Text reportText)
    {
        string[] styles = ["primary", "secondary", "success", "danger", "special", "disabled"];
        for (int i = 0; i < styles.Length; i++)
        {
            string style = styles[i];
            // Integer division puts three buttons in a row: index 4 gets column 4 % 3 - 1 = 0 and
            // row 4 / 3 = 1, hence x 0 and y 340.
            Button button = page.AddButton(
                style,
                position: new Vector2((i % 3 - 1) * 225, 440 - i / 3 * 100),
                size: new Vector2(210, 84),
                () => reportText.Value = $"Pressed: {style}",
                $"ui/button-{style}"
            );
            button.Interactable = style != "disabled";
        }
    }

    static void AddToggles(Transform page, Text reportText)
    {
        Toggle sound = page.AddToggle(
            "ui/toggle-on",
            "ui/toggle-off",
            position: new Vector2(-260, 230),
            size: Sprite.Load("ui/toggle-on").Size * Camera.PixelsPerUnit
        );
        sound.Changed.Add(on => reportText.Value = on ? "Switched on" : "Switched off");
        Toggle check = page.AddToggle(
            "ui/checkbox-on",
            "ui/checkbox-off",
            position: new Vector2(-130, 230),
            size: Sprite.Load("ui/checkbox-on").Size * Camera.PixelsPerUnit
        );
        check.IsOn = true;
        // The radio buttons are children of the page, not of this empty part; their Group property
        // alone ties them to it.
        ToggleGroup group = page.AddPart<ToggleGroup>("Group", Vector2.Zero, Vector2.Zero);
        for (int i = 0; i < 3; i++)
        {
            // The lambdas of a for loop share one i, which is 3 once the loop has ended. This copy
            // gives each handler its own number.
            int number = i + 1;
            Toggle radio = page.AddToggle(
                "ui/radio-on",
                "ui/radio-off",
                position: new Vector2(i * 80, 230),
                size: Sprite.Load("ui/radio-on").Size * Camera.PixelsPerUnit
            );
            radio.Group = group;
            // Set before the handler below is added, so that the initial choice does not replace
            // the opening text.
            radio.IsOn = i == 0;
            radio.Changed.Add(on =>
            {
                // A button that goes off reports nothing; otherwise it could overwrite the report
                // of the one just chosen.
                if (on)
                    reportText.Value = $"Choice {number} of 3";
            });
        }
    }

    static void AddSlider(Transform page, Text reportText)
    {
        Slider slider = page.AddSlider(position: new Vector2(0, 140), width: 600);
        slider.SetWithoutEvent(0.4f);
        // P0 multiplies by 100 and rounds, so the initial 0.4 would read as 40 percent.
        slider.Changed.Add(value => reportText.Value = $"{value:P0}");
    }

    static void AddInputFields(Transform page, Text reportText)
    {
        InputField nameField = page.AddInputField(
            "Your name, in any language",
            position: new Vector2(0, 50),
            size: new Vector2(640, 72)
        );
        nameField.Name = "NameField";
        nameField.MaxLength = 20;
        nameField.Submitted.Add(value => reportText.Value = $"Entered: {Text.Escape(value)}");
        InputField passwordField = page.AddInputField(
            "Password",
            position: new Vector2(-165, -40),
            size: new Vector2(310, 72)
        );
        passwordField.ContentType = ContentType.Password;
        InputField numberField = page.AddInputField(
            "Number",
            position: new Vector2(165, -40),
            size: new Vector2(310, 72)
        );
        numberField.ContentType = ContentType.Integer;
    }

    static void AddDropdown(Transform page, Text reportText)
    {
        Image dropdownBox = page.AddImage("ui/panel-inset", position: new Vector2(0, -130), size: new Vector2(640, 72));
        Text dropdownLabel = dropdownBox.Transform.AddText(
            "",
            position: new Vector2(0, 0),
            size: new Vector2(600, 60),
            fontSize: 26,
            alignment: Alignment.MiddleLeft
        );
        Dropdown dropdown = dropdownBox.GameObject.Add<Dropdown>();
        dropdown.Name = "Languages";
        dropdown.Options = ["English", "Tiếng Việt", "Türkçe", "Русский", "العربية", "ไทย", "中文", "日本語", "한국어"];
        dropdown.Label = dropdownLabel;
        dropdown.ListSprite = Sprite.Load("ui/panel-card");
        dropdown.ListColor = Color.White;
        Image arrow = dropdownBox.Transform.AddImage(
            "ui/arrow-down",
            position: new Vector2(284, 0),
            size: new Vector2(36, 36),
            ImageDrawMode.Simple
        );
        arrow.KeepAspect = true;
        // The handler gets only an index, so the options are looked up when it runs and the name
        // matches the list in use at that time.
        dropdown.Changed.Add(index => reportText.Value = dropdown.Options[index]);
    }

    static void BuildDialog(Transform page, Text reportText)
    {
        // The key must be the same as in the Release call of the Close button, which is what ends
        // this request.
        GameSpeed.Request("gallery", 0);
        // Attached to the root rather than the page, and larger than the controls, so that it
        // covers more than this page. The panel is its child, so destroying the shade removes the
        // whole dialog.
        Image shade = page.Root.AddPart<Image>("Dialog", Vector2.Zero, new Vector2(2000, 3000));
        shade.Color = Color.FromHex("#05071AB0");
        Image panel = shade.Transform.AddImage("ui/panel-dialog", position: Vector2.Zero, size: new Vector2(600, 420));
        panel.Transform.AddText(
            "The game behind stands still.\nA tap never reaches it.",
            position: new Vector2(0, 60),
            size: new Vector2(500, 200),
            fontSize: 30
        );
        panel.Transform.LocalScale = new Vector2(0.8f);
        // Grows from 0.8 to slightly above 1 and settles there. As the game speed is 0 by now, the
        // tween has to run while paused, or the panel would stay small.
        panel.Transform.TweenScale(1, 0.25f).Ease(Ease.OutBack).RunWhilePaused();
        panel.Transform.AddButton(
            "Close",
            position: new Vector2(0, -120),
            size: new Vector2(240, 84),
            () =>
            {
                GameSpeed.Release("gallery");
                shade.GameObject.Destroy();
                reportText.Value = "Dialog closed";
            }
        );
    }
}
