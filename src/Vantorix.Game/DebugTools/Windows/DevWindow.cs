namespace Vantorix.Game;

/// <summary>
/// A large window over the game, for developer tools that need more room than the panel. It also works while a battle
/// is paused.
/// </summary>
abstract class DevWindow : Component, IBackStep
{
    const int Order = 1100;
    protected const float Width = 690;
    protected const float Height = 1180;
    protected const float Top = Height / 2 - 26;

    protected static readonly DevForm Form = new(width: 660, rowHeight: 42, fontSize: 20);

    protected abstract string Title { get; }

    protected abstract void Build(Transform sheet);

    /// <summary>Remembers the window of each type, which is created only once.</summary>
    static class WindowHolder<T>
        where T : DevWindow
    {
        public static T? Window;
    }

    int IBackStep.BackOrder => IBackStep.AlwaysActiveOrder + 1;

    public static T Open<T>()
        where T : DevWindow, new()
    {
        if (!WindowHolder<T>.Window.Exists())
            WindowHolder<T>.Window = SingletonObjects.CreatePersistent<T>(typeof(T).Name);
        T window = WindowHolder<T>.Window;
        window.GameObject.SetActive(true);
        window.OnOpen();
        return window;
    }

    protected override void Wake()
    {
        Canvas canvas = GameObject.Add<Canvas>();
        canvas.SortingLayer = "Popups";
        canvas.Order = Order;
        Transform sheet = DevForm
            .AddBox(Transform, "Sheet", Vector2.Zero, new Vector2(Width, Height), DevForm.BackgroundColor)
            .Transform;
        Form.AddText(sheet, Title, new Vector2(-60, Top), new Vector2(Form.Width - 120, Form.RowHeight)).FontWeight =
            FontWeight.Bold;
        Form.AddButton(sheet, "Close", new Vector2(Width / 2 - 70, Top), new Vector2(110, Form.RowHeight), Close);
        Build(sheet);
    }

    protected virtual void OnOpen() { }

    public virtual void Close() => GameObject.SetActive(false);

    /// <summary>
    /// Asks a question in front of this window, which covers all other popups. The popups get their usual order back
    /// when the question closes.
    /// </summary>
    protected static void AskInFront(string question, Action onYes)
    {
        PopupManager.Instance.SetSortingOrder(Order + 1);
        ConfirmPopup.Instance.Show(question, onYes);
    }

    /// <summary>
    /// Closes the question in front of this window, or else the window. Each press closes one of them.
    /// </summary>
    bool IBackStep.GoBack()
    {
        if (ConfirmPopup.HasInstance && ConfirmPopup.Instance.IsShown)
            ConfirmPopup.Instance.Hide();
        else
            Close();
        return true;
    }
}
