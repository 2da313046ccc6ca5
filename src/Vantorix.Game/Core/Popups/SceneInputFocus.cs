namespace Vantorix.Game;

/// <summary>
/// Keeps the focus in the input field of a scene while nothing covers the scene, so that players can type without a
/// click. <see cref="PopupManager"/> does the same for the fields of popups.
/// </summary>
public sealed class SceneInputFocus : Component
{
    protected override void Update()
    {
        bool canTakeFocus = PopupManager.IsScreenFree && !BackRules.IsWaiting() && !Input.IsKeyHeld(Key.Escape);
        if (canTakeFocus && !InputField.Focused.Exists())
            Get<InputField>()!.Refocus();
    }
}
