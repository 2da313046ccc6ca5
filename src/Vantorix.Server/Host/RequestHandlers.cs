using System.Reflection;

namespace Vantorix.Server;

/// <summary>
/// Finds the method that answers a request, by endpoint and type of request. A request is handled in two steps:
/// <see cref="Handler"/> parses it, and <see cref="Answer"/> does the rest.
/// </summary>
public sealed class RequestHandlers
{
    /// <summary>
    /// Parses a request, and returns the second step. Parsing can take long, so it runs outside of a turn and keeps
    /// nobody waiting.
    /// </summary>
    public delegate Answer Handler(ReadOnlyMemory<byte> message);

    /// <summary>Answers the parsed request in a turn, and returns the serialised reply.</summary>
    public delegate byte[] Answer(Sender sender);

    readonly Dictionary<(string Path, int RequestType), Handler> handlers = [];

    public static IEnumerable<Type> GroupTypes =>
        typeof(RequestGroup)
            .Assembly.GetTypes()
            .Where(static t => t is { IsAbstract: false } && t.IsSubclassOf(typeof(RequestGroup)));

    public RequestHandlers(IServiceProvider services)
    {
        const BindingFlags OwnMethods = BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly;
        foreach (Type group in GroupTypes)
        {
            object target = services.GetRequiredService(group);
            foreach (MethodInfo method in group.GetMethods(OwnMethods))
            {
                Type[] parameters = Array.ConvertAll(method.GetParameters(), static p => p.ParameterType);
                if (parameters.Length == 2 && parameters[0] == typeof(Sender))
                    Add(services, target, method, requestType: parameters[1]);
            }
        }
    }

    public Handler? Find(string path, int requestType) => handlers.GetValueOrDefault((path, requestType));

    void Add(IServiceProvider services, object target, MethodInfo method, Type requestType)
    {
        (string, int) key = Activator.CreateInstance(requestType) switch
        {
            BaseRequest request => (ServerEndpoints.Game, (int)request.Type),
            ClanBaseRequest request => (ServerEndpoints.Clan, (int)request.Type),
            ReportBaseRequest request => (ServerEndpoints.Reports, (int)request.Type),
            _ => throw new InvalidOperationException($"{method} handles {requestType.Name}, which is not a request"),
        };
        DealExecutor deals = services.GetRequiredService<DealExecutor>();
        MethodInfo bind = typeof(RequestHandlers)
            .GetMethod(nameof(CreateHandler), BindingFlags.NonPublic | BindingFlags.Static)!
            .MakeGenericMethod(requestType, method.ReturnType);
        Handler handler = (Handler)bind.Invoke(null, [target, method, deals])!;
        if (!handlers.TryAdd(key, handler))
            throw new InvalidOperationException($"{requestType.Name} has more than one handler");
    }

    /// <summary>
    /// Creates the handler that calls this method. Called by reflection, because the types of request and reply are
    /// only known at run time.
    /// </summary>
    static Handler CreateHandler<TRequest, TReply>(object target, MethodInfo method, DealExecutor deals)
        where TRequest : class
        where TReply : class, IReply
    {
        Func<Sender, TRequest, TReply> answer = method.CreateDelegate<Func<Sender, TRequest, TReply>>(target);
        return message =>
        {
            TRequest request = MessageFormat.Unpack<TRequest>(message);
            return sender =>
            {
                byte[] Reply() => MessageFormat.Pack(answer(sender, request));
                // Clan requests may cost the player something, so a repeated one must not be answered twice.
                return request is ClanBaseRequest clanRequest ? deals.ExecuteOnce(sender, clanRequest, Reply) : Reply();
            };
        };
    }
}
