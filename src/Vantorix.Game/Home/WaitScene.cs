using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Switches scenes behind a loading overlay that exists for the whole run. Screens that wait for a response can keep
/// the overlay open, even across scenes, until <see cref="HideLoading"/> is called.
/// </summary>
public partial class WaitScene : Component
{
    const string Template = "UI/WaitScene";
    const float PurchaseTimeout = 30;
    const float VeilSeconds = 0.3f;

    public GameObject contentLoading = null!;
    public GameObject lite = null!;
    public GameObject objLoadInapp = null!;
    public CanvasGroup cgrp = null!;

    /// <summary>Fades out over the new scene. It does not block input.</summary>
    public Image veil = null!;

    static WaitScene? instance;

    SceneLoad? checkLoad;

    public static string nameSceneNext { get; private set; } = "";

    /// <summary>Whether a screen keeps the overlay open, so that it stays after a scene has loaded.</summary>
    public bool isForceShowLoading { get; private set; }

    /// <summary>Whether it exists. Never creates it.</summary>
    public static bool instanceExists => instance.IsAlive();

    public static WaitScene Instance => instance.IsAlive() ? instance : Create();

    static WaitScene Create()
    {
        GameObject overlay = Templates.Create(Template, active: false);
        overlay.Persist();
        overlay.SetActive(true);
        return overlay.Get<WaitScene>()!;
    }

    protected override void Wake()
    {
        instance = this;
        contentLoading.SetActive(false);
        objLoadInapp.SetActive(false);
        veil.GameObject.SetActive(false);
    }

    public static bool isLoading => instanceExists && Instance.checkLoad != null;

    /// <summary>Whether the new scene has loaded but is still hidden by the fade.</summary>
    public static bool IsSceneHidden =>
        instanceExists && Instance.veil is { GameObject.ActiveSelf: true, Color.A: > 0.5f };

    public static void LoadScene(string nameScene) => Instance.Load(nameScene);

    void Load(string scene)
    {
        Log.Info("LoadScene: " + scene);
        // The last wait may have left the overlay transparent. Make it opaque, so that the new scene fades in.
        if (!isForceShowLoading)
            SetOpaque(opaque: true);
        contentLoading.SetActive(true);
        nameSceneNext = scene;
        checkLoad = Scenes.LoadAsync(scene);
    }

    protected override void Update()
    {
        if (isForceShowLoading || checkLoad is not { IsDone: true })
            return;
        checkLoad = null;
        HideOverlay();
    }

    /// <summary>Removes the overlay. An opaque one fades out.</summary>
    void HideOverlay()
    {
        if (!contentLoading.ActiveSelf)
            return;
        contentLoading.SetActive(false);
        if (cgrp.Alpha <= 0)
            return;
        veil.GameObject.SetActive(true);
        Tweens.KillAll(veil.GameObject);
        veil.Color = veil.Color.WithAlpha(1);
        veil.TweenAlpha(0, VeilSeconds).Unscaled().OnComplete(() => veil.GameObject.SetActive(false));
    }

    public static void ShowLoading() => Instance.KeepOverlay(opaque: true);

    /// <summary>Shows only a spinner. The screen below stays visible but takes no input.</summary>
    public static void ShowLoadingLite() => Instance.KeepOverlay(opaque: false);

    void KeepOverlay(bool opaque)
    {
        SetOpaque(opaque);
        isForceShowLoading = true;
        contentLoading.SetActive(true);
    }

    void SetOpaque(bool opaque)
    {
        lite.SetActive(!opaque);
        cgrp.Alpha = opaque ? 1 : 0;
    }

    public static void HideLoading()
    {
        if (!instanceExists)
            return;
        Instance.isForceShowLoading = false;
        Instance.HideOverlay();
    }

    public void ShowProcessInapp() => StartRoutine(ProcessInapp());

    IEnumerator ProcessInapp()
    {
        objLoadInapp.SetActive(true);
        yield return Wait.Seconds(PurchaseTimeout);
        objLoadInapp.SetActive(false);
    }

    public void HideProcessInapp()
    {
        StopAllRoutines();
        objLoadInapp.SetActive(false);
    }
}
