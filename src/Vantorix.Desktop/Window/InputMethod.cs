using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>
/// The input method editor of Windows, with which players type Chinese, Japanese and Korean. It is only on while a text
/// field is in use, because it would take the keys for ship, bomb and shield. What has been typed of a word is shown
/// below the text field.
/// </summary>
static unsafe partial class InputMethod
{
    /// <summary>Turns the input method on again.</summary>
    const uint DefaultContext = 0x10;

    /// <summary>The kind of a <see cref="CompositionForm"/> that is only a point, given by X and Y.</summary>
    const uint AtPoint = 2;

    /// <summary>Tells Windows where to show the text of the input method.</summary>
    struct CompositionForm
    {
        public uint Kind;
        public int X;
        public int Y;
        public int Left;
        public int Top;
        public int Right;
        public int Bottom;
    }

    [LibraryImport("imm32")]
    private static partial int ImmAssociateContextEx(nint window, nint context, uint flags);

    [LibraryImport("imm32")]
    private static partial nint ImmGetContext(nint window);

    [LibraryImport("imm32")]
    private static partial int ImmReleaseContext(nint window, nint context);

    [LibraryImport("imm32")]
    private static partial int ImmSetCompositionWindow(nint context, CompositionForm* form);

    static bool isDisabled;

    /// <summary>Where the typed text is shown, in pixels of the window.</summary>
    static Vector2 textPosition;

    /// <summary>Must be called once per frame.</summary>
    public static void Update()
    {
        if (!OperatingSystem.IsWindows())
            return;
        nint window = (nint)Raylib.GetWindowHandle();
        bool shouldDisable = !Input.IsTyping;
        if (isDisabled != shouldDisable)
        {
            isDisabled = shouldDisable;
            textPosition = default;
            _ = ImmAssociateContextEx(window, 0, isDisabled ? 0 : DefaultContext);
        }
        if (InputField.Focused is { } field && field.Exists())
            ShowTextBelow(field, window);
    }

    static void ShowTextBelow(InputField field, nint window)
    {
        Vector2 bottomLeft = GameWindow.View.FromView(Canvas.ToView(field.Transform, field.Rect.WorldBounds.Min));
        if (bottomLeft == textPosition)
            return;
        textPosition = bottomLeft;
        nint context = ImmGetContext(window);
        CompositionForm form = new()
        {
            Kind = AtPoint,
            X = (int)bottomLeft.X,
            Y = (int)bottomLeft.Y,
        };
        _ = ImmSetCompositionWindow(context, &form);
        _ = ImmReleaseContext(window, context);
    }
}
