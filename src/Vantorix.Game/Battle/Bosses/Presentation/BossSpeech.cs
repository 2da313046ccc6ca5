namespace Vantorix.Game;

/// <summary>What a boss has to say.</summary>
public class MGBossDialog : Component
{
    public string strContent = "";
    public Text? txtContent;
    public GameObject objUI = null!;
    public bool hideAvatar;

    public void Show()
    {
        if (txtContent != null && strContent != "")
            txtContent.Value = strContent;
        objUI.SetActive(true);
        if (hideAvatar)
            objUI.GetInChildren<MGAnimEventDialog>(inactive: true)?.ShowAvatar(false);
    }
}

/// <summary>Shows a boss's speech panel a little later, and takes it away when its clip says so.</summary>
public class MGAnimEventDialog : Component
{
    public GameObject? avatar;

    /// <summary>The panel stays where it appears.</summary>
    public bool separateFromBoss;
    public float showDelay;
    public Animator? anim;
    public string startAnim = "UI_Show";
    public GameObject? container;
    public bool disableOnly;

    protected override void OnEnable()
    {
        if (separateFromBoss)
            container?.Transform.SetParent(null);
        Invoke(ShowNow, showDelay);
    }

    void ShowNow() => anim?.Play(startAnim);

    public void OnFinish()
    {
        if (disableOnly)
            container?.SetActive(false);
        else
            container?.Destroy();
    }

    public void ShowAvatar(bool isOn) => avatar?.SetActive(isOn);
}
