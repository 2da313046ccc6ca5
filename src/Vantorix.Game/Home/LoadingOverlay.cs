using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Switches scenes behind a loading overlay that exists for the whole run. Screens that wait for a response can keep
/// the overlay open, even across scenes, until <see cref="Close"/> is called.
/// </summary>
public sealed class LoadingOverlay : Component
{
    const string Template = "UI/LoadingOverlay";
    const float MaxPurchaseSeconds = 30;
    const float VeilSeconds = 0.3f;

    public GameObject Content = null!;
    public GameObject Spinner = null!;
    public GameObject PurchaseOverlay = null!;
    public ControlGroup OpaqueGroup = null!;

    /// <summary>Fades out over the new scene. It does not block input.</summary>
    public Image Veil = null!;

    static LoadingOverlay? instance;

    SceneLoad? currentLoad;

    public static string NextScene { get; private set; } = "";

    public static bool IsLoadingScene => HasInstance && Instance.currentLoad != null;

    /// <summary>Whether the new scene has loaded but is still hidden by the fade.</summary>
    public static bool IsSceneHidden =>
        HasInstance && Instance.Veil is { GameObject.IsActiveSelf: true, Color.A: > 0.5f };

    /// <summary>Whether the overlay exists. Unlike <see cref="Instance"/>, this does not create it.</summary>
    public static bool HasInstance => instance.Exists();

    public static LoadingOverlay Instance => instance.Exists() ? instance : Create();

    static LoadingOverlay Create()
    {
        GameObject overlay = Templates.Create(Template, active: false);
        overlay.KeepAcrossScenes();
        overlay.SetActive(true);
        return overlay.Get<LoadingOverlay>()!;
    }

    public static void LoadScene(string scene) => Instance.StartLoading(scene);

    /// <summary>Covers the whole screen until <see cref="Close"/> is called.</summary>
    public static void ShowOpaque() => Instance.KeepOverlay(opaque: true);

    /// <summary>Shows only a spinner. The screen below stays visible but takes no input.</summary>
    public static void ShowSpinner() => Instance.KeepOverlay(opaque: false);

    public static void Close()
    {
        if (!HasInstance)
            return;
        Instance.IsKeptOpen = false;
        Instance.HideAndFadeIn();
    }

    /// <summary>
    /// Whether a screen keeps the overlay open until it calls <see cref="Close"/>, even if no scene is loading.
    /// </summary>
    public bool IsKeptOpen { get; private set; }

    protected override void Wake()
    {
        instance = this;
        Content.SetActive(false);
        PurchaseOverlay.SetActive(false);
        Veil.GameObject.SetActive(false);
    }

    void StartLoading(string scene)
    {
        Log.Info("LoadScene: " + scene);
        // The last wait may have left the overlay transparent. Make it opaque, so that the new scene fades in.
        if (!IsKeptOpen)
            SetOpaque(opaque: true);
        Content.SetActive(true);
        NextScene = scene;
        currentLoad = Scenes.LoadAsync(scene);
    }

    protected override void Update()
    {
        if (IsKeptOpen || currentLoad is not { IsDone: true })
            return;
        currentLoad = null;
        HideAndFadeIn();
    }

    /// <summary>Removes the overlay. An opaque one fades out.</summary>
    void HideAndFadeIn()
    {
        if (!Content.IsActiveSelf)
            return;
        Content.SetActive(false);
        if (OpaqueGroup.Alpha <= 0)
            return;
        Veil.GameObject.SetActive(true);
        Tweens.StopAll(Veil.GameObject);
        Veil.Color = Veil.Color.WithAlpha(1);
        Veil.TweenAlpha(0, VeilSeconds).RunWhilePaused().OnComplete(() => Veil.GameObject.SetActive(false));
    }

    void KeepOverlay(bool opaque)
    {
        SetOpaque(opaque);
        IsKeptOpen = true;
        Content.SetActive(true);
    }

    void SetOpaque(bool opaque)
    {
        Spinner.SetActive(!opaque);
        OpaqueGroup.Alpha = opaque ? 1 : 0;
    }

    /// <summary>Blocks the screen during a purchase, but not for ever if there is no answer.</summary>
    public void ShowPurchaseOverlay() => StartRoutine(ShowPurchaseOverlayUntilTimeout());

    IEnumerator ShowPurchaseOverlayUntilTimeout()
    {
        PurchaseOverlay.SetActive(true);
        yield return Wait.Seconds(MaxPurchaseSeconds);
        PurchaseOverlay.SetActive(false);
    }

    public void HidePurchaseOverlay()
    {
        StopAllRoutines();
        PurchaseOverlay.SetActive(false);
    }
}
