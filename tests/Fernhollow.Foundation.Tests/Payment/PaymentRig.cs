/*
 * Hosts a payment service in a test, with the network and the store replaced by nested classes
 * that the test scripts. The constructor sets the sales answer, puts store and service into the
 * scene, starts the initialization and runs ten steps, so the order of its lines matters. A test
 * then changes Server.Answers, Store.Failure or Store.IsSilent, acts on Payment, and reads the
 * outcome from Server.Forms and Store.Confirmed.
 */
using System.Net;
using Fernhollow.Engine.Scenes;
using Fernhollow.Foundation.Payment;
using Fernhollow.Foundation.Payment.Billing;
using Fernhollow.Foundation.Payment.Configuration;
using Fernhollow.Foundation.Payment.Stores;
using Fernhollow.Foundation.Services;
using Fernhollow.Foundation.Services.PlayerData;
using Fernhollow.Testing;

namespace Fernhollow.Foundation.Tests.Payment;

/// <summary>A payment service between a scripted billing service and a scripted payment server.</summary>
internal sealed class PaymentRig : TestHost
{
    public PaymentRig(string sales = "[]", bool fakeStore = false) : this(new Web(), sales, fakeStore)
    {
    }

    /// <summary>
    /// The host options take the web handler while the base constructor runs, so the public
    /// constructor has to create it first and pass it in here.
    /// </summary>
    private PaymentRig(Web web, string sales, bool fakeStore) : base(options => options with { Http = web })
    {
        (Server, web.Answers["getComingSales"]) = (web, sales);
        Store = Add(new Billing());
        var configuration = new DefaultPaymentConfigurationBinder(3, 4, "http://pay.test/", "twelve-chars");
        // Must stand in the scene before PaymentService is registered below: Register then takes
        // this subclass instead of making a plain service.
        Add(new Service(fakeStore) { DefaultConfiguration = configuration });
        ServiceManager.Register<Account>();
        Payment = ServiceManager.Register<PaymentService>();
        Payment.StartRoutine(Payment.Initialize());
        Step(10);
    }

    public Web Server { get; }
    public Billing Store { get; }
    public PaymentService Payment { get; }

    public sealed class Web : HttpMessageHandler
    {
        public Dictionary<string, string> Answers { get; } = new()
        {
            ["getMeta"] = """{"cache":"h"}""",
            ["getBasePackages"] = """
                [{"preis":4,"preis_string":"4 €","tier":"4","package_name":"a.b.gems","base":100,"bonus":100,"type":0},
                 {"preis":3,"preis_string":"3 €","tier":"3","package_name":"a.b.cheap","base":100,"bonus":100,"type":1}]
                """,
            ["directPay"] = """{"result":"OK"}""",
        };

        public List<string> Forms { get; } = [];

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            // Records the body before an answer is chosen, so requests that end in an error are
            // counted too.
            Forms.AddRange(request.Content is null ? [] : [await request.Content.ReadAsStringAsync(cancellationToken)]);
            return Answers.TryGetValue(request.RequestUri?.Segments[^1] ?? "", out var answer)
                ? new(HttpStatusCode.OK) { Content = new StringContent(answer) }
                : new(HttpStatusCode.ServiceUnavailable);
        }
    }

    public sealed class Billing : Component, IPurchasingModule, IStoreController
    {
        private IStoreListener? _listener;

        public AppStore Store => AppStore.fake;
        public IReadOnlyList<Product> Products { get; private set; } = [];
        public PurchaseFailureReason? Failure { get; set; }
        public bool IsSilent { get; set; }
        public List<string> Confirmed { get; } = [];

        public void Initialize(IStoreListener listener, IReadOnlyList<ProductDefinition> products)
        {
            _listener = listener;
            // Prices repeat the list prices handed in, so "4 €" from getBasePackages returns in
            // the purchase form.
            Products = [.. products.Select(item => new Product(item, item.ListPrice, item.ListPriceString, "EUR", "", ""))];
            if (!IsSilent)
            {
                listener.OnInitialized(this);
            }
        }

        public void InitiatePurchase(string productId)
        {
            if (Failure is { } reason)
            {
                _listener?.OnPurchaseFailed(new(productId, reason));
            }
            else
            {
                Deliver(productId);
            }
        }

        /// <summary>
        /// Single throws unless exactly one product of the latest Initialize has this id. Without a
        /// listener nothing happens at all.
        /// </summary>
        public void Deliver(string productId) =>
            _listener?.ProcessPurchase(new(Products.Single(product => product.Id == productId), "t1", "secret-receipt"));

        public void ConfirmPendingPurchase(string productId) => Confirmed.Add(productId);

        public void RestoreTransactions(Action<bool, string> done)
        {
            // The purchase reaches the listener before done reports the end of the restore.
            Deliver("a.b.cheap");
            done(true, "");
        }
    }

    private sealed class Account : IPlayerDataProvider<PaymentId>
    {
        public PaymentId Value => new("12");
    }

    private sealed class Service(bool fakeStore) : PaymentService
    {
        protected override IStoreAdapter CreateStoreAdapter() => fakeStore ? new FakeStoreAdapter(this) : base.CreateStoreAdapter();
    }
}
