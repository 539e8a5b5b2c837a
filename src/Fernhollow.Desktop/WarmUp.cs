using System.Diagnostics;
using System.Reflection;
using System.Runtime.CompilerServices;
using Fernhollow.Engine.Figures;
using Fernhollow.Engine.Text;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Premium;
using Fernhollow.Model.Quests;
using Fernhollow.Server.Hosting;

namespace Fernhollow.Desktop;

/// <summary>Most of a start is the first use of libraries. This has it done on spare cores, before the game would wait for it.</summary>
internal static class WarmUp
{
    private static Task? s_screens;

    /// <summary>Skia paints nothing before it has listed the machine's fonts, so this comes before all else.</summary>
    public static void Fonts() => Background.Run(() => Font.SemiBold);

    public static void Configuration() => Background.Run(() => RecordContracts.Shared.Learn(typeof(FernConfigData)));

    /// <summary>Makes the local server's first call, which takes client and server a tenth of a second, and learns the next ones.</summary>
    public static void Calls(Uri localServer) => Background.Run(() =>
    {
        using var http = new HttpMessageInvoker(new SocketsHttpHandler { UseProxy = false });
        using var request = new HttpRequestMessage(HttpMethod.Post, localServer) { Content = new ByteArrayContent(Wire.Gzip("")) };
        var answer = http.SendAsync(request, CancellationToken.None);
        Wire.Signature("", "", "");
        GameServer.LearnPlayers();
        RecordContracts.Shared.Learn(
            typeof(User), typeof(GardenListData), typeof(Garden), typeof(PremiumOverviewData), typeof(QuestResponseData));

        // It is no call that the server knows, so it does not matter how it ends.
        Task.WaitAny(answer);
    });

    /// <summary>Reads all figures and binds the precompiled code of all screens, which would otherwise hold up the first opening of each.</summary>
    [Conditional("RELEASE")]
    public static void Screens() => s_screens ??= Background.Run(() =>
    {
        const BindingFlags Declared =
            BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;
        foreach (var type in typeof(Screen).Assembly.GetTypes().Where(IsPartOfView))
        {
            foreach (var method in type.GetConstructors(Declared).Concat<MethodBase>(type.GetMethods(Declared)))
            {
                if (method is { IsAbstract: false, ContainsGenericParameters: false })
                {
                    RuntimeHelpers.PrepareMethod(method.MethodHandle);
                }
            }
        }

        var nameFirst = ((Func<string>)NameFirst<FeatureType>).Method.GetGenericMethodDefinition();
        foreach (var type in typeof(Screen).Assembly.GetTypes().Concat(typeof(User).Assembly.GetTypes())
            .Where(type => type is { IsEnum: true, ContainsGenericParameters: false }))
        {
            nameFirst.MakeGenericMethod(type).Invoke(null, null);
        }

        foreach (var figure in Rig.Names)
        {
            Rig.Find(figure);
        }
    });

    /// <summary>Each enumeration in an interpolated text takes code of its own, which precompiling misses and a screen would wait for.</summary>
    private static string NameFirst<T>() where T : struct, Enum => $"{default(T)}";

    /// <summary>Whether it is a node, or a closure of one.</summary>
    private static bool IsPartOfView(Type type) =>
        !type.ContainsGenericParameters && (type.IsSubclassOf(typeof(Node)) || type.DeclaringType?.IsSubclassOf(typeof(Node)) == true);
}
