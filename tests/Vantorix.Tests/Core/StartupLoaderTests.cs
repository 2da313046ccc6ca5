/*
 * Checks when StartupLoader lets the game continue: once enough services have answered, or when
 * the time limit has passed. The services registered here answer only when a test raises their
 * LoadFinished signal.
 */
namespace Vantorix.Tests;

public class StartupLoaderTests : GameTest
{
    readonly StartupLoader loader;

    public StartupLoaderTests() => loader = new GameObject("Loader").Add<StartupLoader>();

    sealed class Service : Component, IStartupLoad
    {
        public Signal LoadFinished { get; } = new();
    }

    Service[] Services(int count)
    {
        Service[] made = [.. Enumerable.Range(0, count).Select(i => new GameObject($"Service {i}").Add<Service>())];
        loader.Managers.AddRange(made);
        return made;
    }

    [Fact]
    public void Startup_continues_after_15_seconds_without_a_service_that_never_answers()
    {
        Services(1);
        // The two checks, at 14.5 and 15.5 seconds, enclose the limit.
        Run(14.5f);
        Assert.False(StartupLoader.IsReleased);
        Run(1);
        Assert.True(StartupLoader.IsReleased);
    }

    [Fact]
    public void Startup_does_not_wait_for_the_slowest_service()
    {
        Service[] services = Services(5);
        Run(0.5f);
        foreach (Service service in services[..3])
            service.LoadFinished.Raise();
        Assert.False(StartupLoader.IsReleased);
        // Three answers of five are too few and the fourth is enough; services[3] stays silent
        // throughout.
        services[4].LoadFinished.Raise();
        Assert.True(StartupLoader.IsReleased);
    }
}
