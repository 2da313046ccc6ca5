namespace Vantorix.Engine;

/// <summary>A control that each click switches on or off, such as a check box or a tab.</summary>
public sealed class Toggle : Control
{
    bool isOn;
    GameObject? onMark;
    GameObject? offMark;
    ToggleGroup? group;

    public Signal<bool> Changed { get; } = new();

    public bool IsOn
    {
        get => isOn;
        set => Set(value, quietly: false);
    }

    /// <summary>Only one toggle of a group can be on.</summary>
    public ToggleGroup? Group
    {
        get => group;
        set
        {
            group?.Members.Remove(this);
            group = value;
            group?.Members.Add(this);
            if (isOn)
                group?.SwitchOthersOff(this, quietly: true);
        }
    }

    /// <summary>An object that is shown while the toggle is on.</summary>
    public GameObject? OnMark
    {
        get => onMark;
        set
        {
            onMark = value;
            RefreshMarks();
        }
    }

    /// <summary>An object that is shown while the toggle is off.</summary>
    public GameObject? OffMark
    {
        get => offMark;
        set
        {
            offMark = value;
            RefreshMarks();
        }
    }

    /// <summary>Changes the state without raising Changed.</summary>
    public void SetWithoutEvent(bool on) => Set(on, quietly: true);

    void Set(bool on, bool quietly)
    {
        if (isOn == on)
            return;
        isOn = on;
        RefreshMarks();
        if (on)
            group?.SwitchOthersOff(this, quietly);
        if (!quietly)
            Changed.Raise(on);
    }

    void RefreshMarks()
    {
        if (onMark.Exists())
            onMark.SetActive(isOn);
        if (offMark.Exists())
            offMark.SetActive(!isOn);
    }

    protected internal override void Wake() => RefreshMarks();

    protected internal override void OnDestroy() => Group = null;

    protected internal override void OnPointerClick(PointerEvent pointer)
    {
        bool mustStayOn = isOn && group is { AllowNone: false };
        if (IsUsable && !mustStayOn)
            IsOn = !isOn;
    }
}

/// <summary>Toggles of which at most one is on, such as a row of tabs.</summary>
public sealed class ToggleGroup : Component
{
    internal readonly List<Toggle> Members = [];

    /// <summary>Whether a click on the toggle that is on switches it off.</summary>
    public bool AllowNone { get; set; }

    public Toggle? Current => Members.Find(static t => t.IsOn);

    internal void SwitchOthersOff(Toggle toggle, bool quietly)
    {
        foreach (Toggle other in Members.ToArray())
        {
            if (other == toggle || !other.IsOn)
                continue;
            if (quietly)
                other.SetWithoutEvent(false);
            else
                other.IsOn = false;
        }
    }
}
